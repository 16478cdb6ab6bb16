#include "network/minigames/Spectator.h"

#include "common/Utils.h"
#include "common/Vector3Extension.h"
#include "common/pools/Pooled.h"
#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "entities/DamageCalculator.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/projectiles/BaseProjectile.h"
#include "items/projectiles/ProjectileHelper.h"
#include "network/minigames/DataMapper.h"
#include "player/avatar/SkinsManager.h"
#include "player/avatar/hands/TPHandController.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/types/ArmorSlots.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

constexpr Engine::Box Body{{}, {0.375f, 1, 0.375f}};
constexpr float FarSqr = 500;     // nobody walks so far between two messages
constexpr float LongestSpan = 1;  // seconds between two messages of one walk
constexpr float DeathEffectSeconds = 2;

}  // namespace

Spectator::Spectator(IServiceLocator* container, EntityId id) : Entity(container, id) {}

// --- Life

void Spectator::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    _userId = std::any_cast<int64_t>(entityData.CustomData.at(0));
    _data = {};
    _canBeVisible = _isDead = _isHere = false;
    _isShown = true;  // as the view comes from its pool
    Entity::Init(chunk, entityData, options);
    Body().ShowBody(true);
    Show(false);
    Container->SpawnManager()->AddEntity(this);
    Container->SkinsManager()->Initialized().Subscribe(this, &Spectator::Dress);
}

void Spectator::Dispose() {
    if (IsDisposed()) return;
    Container->SkinsManager()->Initialized().Unsubscribe(this, &Spectator::Dress);
    Leave();
    Show(true);
    Entity::Dispose();
    Disposed.Raise(_userId);
}

SpectatorGO& Spectator::Body() const {
    return dynamic_cast<SpectatorGO&>(Engine::Need(View()));
}

TPHandController* Spectator::Hand() const {
    return View() ? &Body().Hand() : nullptr;
}

Engine::Transform* Spectator::Head() const {
    return View() ? Body().Head() : nullptr;
}

// --- Where it is

void Spectator::UpdateMovementData(const PlayerDataMessage& message, DimensionType playerDimension) {
    const Vector3 place(message.PosX, message.PosY, message.PosZ);
    // Who was just beaten may still have been on the way.
    if (_isDead || !std::isfinite(place.SqrLength())) return;
    SetRotation(Engine::Quat::Euler(0, message.Yaw, 0));
    if (message.Dimension == static_cast<uint8_t>(playerDimension))
        GoTo(place);
    else
        Leave();
}

void Spectator::GoTo(Vector3 place) {
    const float now = Engine::Clock::Now();
    const bool isOnTheWay = std::exchange(_isHere, true) && (place - _to).SqrLength() <= FarSqr;
    _span = now - std::exchange(_since, now);
    _from = Position();
    _to = place;
    if (!isOnTheWay) JumpTo(place);
}

void Spectator::JumpTo(Vector3 place) {
    _from = place;
    SetPosition(place);
    MovementController().UpdateInPlace();
    JoinColumn();
    Body().JumpToPosition();
}

void Spectator::OnUpdate() {
    if (!_isHere || _from == _to) return;
    const float way = _span > 0 && _span <= LongestSpan ? (Engine::Clock::Now() - _since) / _span : 1;
    SetPosition(Lerp(_from, _to, Engine::Clamp01(way)));
    if (way >= 1) _from = _to;
}

void Spectator::OnTick(int64_t) {
    if (_isDead) return;  // it falls, and is hidden then
    if (_isHere) {
        MovementController().UpdateInPlace();
        JoinColumn();
    }
    Show(_isHere && Chunk() && (IsAlwaysVisible() || (_canBeVisible && IsNearEnough())));
}

// Out of all columns, until the server tells its next place.
void Spectator::Leave() {
    _isHere = false;
    if (Chunk()) Chunk()->Entities().Remove(this);
    SetChunk(nullptr);
    SetPosition(Utils::ToV3(Nowhere));
}

void Spectator::JoinColumn() {
    Cubora::Chunk* column = Container->World()->GetChunk(RoundToV3i(Position()));
    if (column && !column->IsStable()) column = nullptr;
    if (Chunk() && Chunk() != column) Chunk()->Entities().Remove(this);
    SetChunk(column);
    if (column) column->Entities().Add(this);
}

// --- Whether it is drawn

bool Spectator::IsAlwaysVisible() const {
    return Container->GameData()->WorldData.LoadWholeWorld;
}

bool Spectator::IsNearEnough() const {
    return !PlayerCamera || (PlayerCamera->Position() - Position()).SqrLength() <= VisibleDistaceSqr;
}

void Spectator::Show(bool value) {
    if (std::exchange(_isShown, value) == value || !View()) return;
    View()->GetObject().SetActive(value);
    Body().SetVisibility(value);
    if (value) Body().JumpToPosition();
}

Engine::Box Spectator::BoundBox() const {
    return Cubora::Body;
}

// --- Who it is

void Spectator::UpdateViewData(const std::string& nickName, Orbweave::Team team, uint8_t skin, uint8_t gender) {
    _data.Team = team;
    _data.Skin = skin;
    _data.Gender = gender;
    _data.Active = true;
    UpdateViewData(nickName);
    if (Container->SkinsManager()->Initialized().WasCalled()) Dress();
}

void Spectator::UpdateViewData(const std::string& nickName) {
    _data.NickName = nickName;
    Body().SetNickName(nickName, _data.Team);
}

void Spectator::Dress() {
    if (const auto skin = Container->SkinsManager()->SkinOrDefault(_data.Gender, _data.Skin)) Body().Wear(*skin);
}

// --- What it holds and wears

MinigameItem* Spectator::SlotOf(ArmorType type) {
    switch (type) {
        case ArmorType::Helmet: return &_data.Helmet;
        case ArmorType::Chestplate: return &_data.Chestplate;
        case ArmorType::Leggings: return &_data.Leggings;
        case ArmorType::Boots: return &_data.Boots;
        case ArmorType::InHand: return &_data.ItemInHand;
        default: return nullptr;
    }
}

void Spectator::UpdateViewData(const MinigameItem& record, ArmorType armorType) {
    MinigameItem* slot = SlotOf(armorType);
    const bool isWatched = Container->GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator;
    if (!slot || (isWatched && armorType != ArmorType::InHand)) return;
    *slot = record;
    if (armorType == ArmorType::InHand)
        Body().Hand().SetItem(DataMapper::CreateItem(record, record.StackCount));
    else
        ShowPiece(record, armorType);
}

void Spectator::ShowPiece(const MinigameItem& record, ArmorType type) {
    const auto piece = DataMapper::CreateItem(record, -1);
    Body().EnableArmor(type, piece ? piece->ItemProperties.Armor.ItemMaterial : ItemMaterial::None,
                       {.enchanted = !record.Enchants.empty(), .enable = piece != nullptr});
}

// --- What it does

void Spectator::PlayAnimation(AnimantionType type, bool active) {
    if (!_isShown || _isDead) return;
    switch (type) {
        case AnimantionType::Eat: return Body().PlayEatAnimation(active);
        case AnimantionType::Attack: return Body().PlayAttackAnimation();
        case AnimantionType::Shoot: return Body().Hand().PlayBowShootAnimation(active, 0);
        case AnimantionType::Put: return Body().PlayPutAnimation();
        case AnimantionType::Dig: return Body().PlayDigAnimation(active);
        default: return;
    }
}

void Spectator::ShowMessage(const std::string& message) {
    Body().ShowChatMessage(message);
}

void Spectator::Hit(const HitMessage&) {
    Body().PlayBlinkOnHit();
}

// What it hits is for the shooter's device.
void Spectator::Shoot(const ShootMessage& message) {
    const Vector3 start(message.PosX, message.PosY, message.PosZ), way(message.DirX, message.DirY, message.DirZ);
    if (!Container->World()->GetChunk(RoundToV3i(start))) return;
    const auto item = DataMapper::CreateItem(message.Item, message.Item.StackCount);
    const auto projectile = item ? ProjectileHelper::GetProjectile(*item, start, *Container) : nullptr;
    if (!projectile) return;
    Container->SoundsManager()->PlayProjectileShoot(start, item->ItemId);
    projectile->OnFlyFinish.Add([&flying = *projectile](bool, Entity*, Vector3i) { flying.Dispose(); });
    projectile->Shoot(Constants::PLAYER_PROJECTILE_SPEED, {message.AngleX, message.AngleY, message.AngleZ},
                      way / std::max(1.0f, way.Length()), {.exclude1 = this, .firstBlocks = true});
}

// --- Blows and death

bool Spectator::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    const MultiplayerType mode = Container->GameData()->WorldData.MultiplayerType;
    const bool isBlow = damageType == DamageType::Player;
    if (_isDead || mode == MultiplayerType::Spectator || (isBlow && mode == MultiplayerType::SnowballFight) || !who ||
        who->Id() != EntityId::Player)
        return false;
    ReceiveDamage.Raise(AfterArmor(damage), Position(), dir, _userId);
    return Entity::ProduceImpact(damage, dir, item, damageType, who);
}

float Spectator::AfterArmor(float damage) const {
    int defense = 0, toughness = 0;
    for (const MinigameItem* record : {&_data.Boots, &_data.Leggings, &_data.Chestplate, &_data.Helmet}) {
        const auto piece = DataMapper::CreateItem(*record, -1);
        if (!piece) continue;
        defense += piece->ItemProperties.Armor.DefensePoints;
        if (piece->ItemProperties.Armor.ItemMaterial == ItemMaterial::Dimond)
            toughness += DamageCalculator::ToughnessOfDiamondPiece;
    }
    if (defense <= 0 || damage <= 0) return damage;
    return std::max(1.0f, std::floor(DamageCalculator::CalculateDamage(damage, defense, toughness) * 2) / 2);
}

void Spectator::Die(bool disconnect) {
    if (std::exchange(_isDead, true)) return;
    // Who isn't seen needs no time for it.
    if (!_isShown) return OnDied(disconnect);
    Body().PlayDeath([self = Pooled(this), disconnect] {
        if (self && self->_isDead) self->OnDied(disconnect);
    });
}

void Spectator::OnDied(bool disconnect) {
    if (_isShown)
        Container->ParticleManager()->ShowPlayerDeath(
            Body().Position(), {.IsGirl = _data.Gender == 0, .Duration = DeathEffectSeconds, .IsInWater = InLiquid()});
    Body().ResetAnimations();
    // Armour and things stay behind.
    for (const ArmorType type : BodyArmor) UpdateViewData(MinigameItem(), type);
    UpdateViewData(MinigameItem(), ArmorType::InHand);
    Leave();
    Show(false);
    if (disconnect) Container->SpawnManager()->DisposeEntity(nullptr, this);
}

void Spectator::Resurrect() {
    if (!std::exchange(_isDead, false)) return;
    Body().ResetAnimations();
    Leave();
}

}  // namespace Vantor::Cubora
