/*
 * Runs what creatures have in common: set-up from a record, ticks, age and love, enemies, riding
 * and animation. What differs by kind is left to the controller behind Brains(), so SetController
 * has to come before Init. Most events go to DamageableEntity first and to the controller next.
 * One counter, _ageLove, holds childhood, rest after breeding and love, and OnTick moves it.
 * Creatures are reused: OnPutToPool cuts their ties to others, and Init fills them anew.
 */
#include "entities/LivingCreature.h"

#include <algorithm>

#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/IVehicle.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/trading/TraderSet.h"
#include "entities/effects/EffectManager.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "entities/views/Coats.h"
#include "entities/views/EntityGo.h"
#include "frame/RandomManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "items/PotionSet.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/webapi/UserData.h"
#include "player/IClientPlayerController.h"
#include "world/blocks/BlockSet.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"
#include "world/storage/AABBHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

// --- Ticks
constexpr int16_t LoveTicks = 600, BreedingRest = 6000, VillagerBreedingRest = 200;

constexpr float HeartsSeconds = 60;

// Traders who live in villages: they change their clothes as they grow up, and breed often.
bool IsVillager(EntityId id) {
    return SpawnManagerExtentions::IsTrader(id) && id != EntityId::CookieGood;
}

// The centre of BoundBox is relative to the entity, so its position is added to get a box in the
// world.
Engine::Box BoxAtPosition(const Entity& entity) {
    const Engine::Box box = entity.BoundBox();
    return {entity.Position() + box.centre, box.extents};
}

bool IsLineBlocked(Vector3 start, Vector3 end, IWorld& world) {
    const Vector3 step = (end - start).Normalised() * 0.5f;
    // Samples every half block, leaving out the start: a distance of 3.2 gives int(6.4) = 6
    // samples, from 0.5 to 3.0. Below half a block there are none, and the line counts as free.
    for (int i = 1, samples = int(2 * Distance(start, end)); i <= samples; i++)
        if (BlockOf(world.GetBlockData(Utils::ToV3i(start + step * float(i)))).IsCollider()) return true;
    return false;
}

}  // namespace

LivingCreature::LivingCreature(IServiceLocator* container, EntityId id)
    : DamageableEntity(container, id), _effects(std::make_unique<EffectManager>(*this, container)) {}

LivingCreature::~LivingCreature() = default;

// Takes ownership and destroys any controller set before. The new one gets a plain pointer back to
// this creature.
void LivingCreature::SetController(std::unique_ptr<ICreatureController> controller) {
    _controller = std::move(controller);
    Brains().SetCreature(this);
}

// --- Life

void LivingCreature::Init() {
    LoadInfo();
    SetCurHealth(MaxHealth());
}

void LivingCreature::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    DamageableEntity::Init(chunk, entityData, {.loaded = options.loaded, .manualContinuation = true});
    _ageLove = entityData.AgeLove;
    OwnerId = UserData::Instance().RenamedOwner(entityData.StrData);
    LastHitType = DamageType::None;
    LastPlayerHitTime = NeverHit;
    // A record with no health, or next to none, gives full health, so a creature can't be loaded
    // dead.
    const bool hasHealth = entityData.HealF > 0 && !Engine::Approximately(entityData.HealF, 0);
    SetCurHealth(hasHealth ? entityData.HealF : MaxHealth());

    Brains().Init(chunk, entityData, options.loaded);
    InitView();
    PostInit();
    // The counter comes from the record but the hearts don't, so they are started again. The time
    // of love that is left stays as it was.
    if (IsInLove()) ReactivateLoveMode();
    ClearEnemyData();
    RestorePotions(entityData);

    _canDespawnOnBigDistance =
        !IsDummy() && (SpawnManagerExtentions::IsHostileMob(Id()) || SpawnManagerExtentions::IsFish(Id()));
    _playerIsNear = _followsLead = false;
    _playerAbsenceTime = 0;
    LeadKnot = entityData.LeadKnot;
    if (LeadKnot) CreateLeadLine();
}

// Brings a creature already in the world in line with a newer record. Unlike Init it leaves
// potions, enemies and the despawn state alone.
void LivingCreature::ShowRecord(const EntityData& entityData) {
    DamageableEntity::ShowRecord(entityData);
    _ageLove = entityData.AgeLove;
    IsInLove() ? ReactivateLoveMode() : StopHearts();
    Brains().Init(Chunk(), entityData, false);
    InitView();
    // A lead is dropped if the record has none or names another fence position; otherwise the
    // present one stays.
    if (LeadKnot && (!entityData.LeadKnot || entityData.LeadKnot->FencePos != LeadKnot->FencePos))
        RemoveLeadLine(false);
    if (!LeadKnot && entityData.LeadKnot) {
        LeadKnot = entityData.LeadKnot;
        CreateLeadLine();
    }
}

void LivingCreature::RestorePotions(const EntityData& entityData) {
    if (!entityData.PotionData) return;
    for (const PotionData& potion : *entityData.PotionData) _effects->AddPotion(PotionSet::Restore(potion));
}

void LivingCreature::InitView() {
    Brains().InitView();
    // The animator is handed over as a lookup, not as a pointer, since it depends on the view and
    // is null without one.
    AnimatorUser.Init([this] { return Animator(); });
    PlayAnimation(AnimantionType::Idle);
}

void LivingCreature::GetEntityData(EntityData& entityData) const {
    DamageableEntity::GetEntityData(entityData);
    entityData.AgeLove = _ageLove;
    const auto* tameable = dynamic_cast<const ITameable*>(Controller());
    // StrData carries the owner, which Init reads back into OwnerId. Kinds that can't be tamed
    // write an empty string.
    entityData.StrData = tameable ? tameable->OwnerId() : "";
    entityData.LeadKnot = LeadKnot;
    if (const auto* trader = dynamic_cast<const IBargainer*>(Controller())) {
        entityData.BlockedBargains = trader->BlockedBargains();
        entityData.FinishedBargains = trader->FinishedBargains();
    }
}

void LivingCreature::Dispose() {
    if (IsDisposed()) return;
    Brains().Dispose();
    // Effects are only reset here, so that the creature can be used again. OnEjectedGame disposes
    // of them for good, and from then on Effects() returns null.
    _effects->ResetAllEffects();
    DamageableEntity::Dispose();
}

void LivingCreature::OnPutToPool() {
    Brains().OnPutToPool();
    // Goes through SetVehicle so that the vehicle forgets its passenger too.
    SetVehicle(nullptr);
    DisableLoveMode();
    ClearEnemyData();
    RemoveLeadLine(false);
    DamageableEntity::OnPutToPool();
}

void LivingCreature::OnEjectedGame() {
    _effects->Dispose();
    DamageableEntity::OnEjectedGame();
}

// --- Each tick

bool LivingCreature::CheckSkipTick() {
    if (IsDead() || !Chunk()) return true;
    if (!_canDespawnOnBigDistance || _playerIsNear) return false;
    // The order matters: absence is counted on each tick that gets here, and the draw starts only
    // once DelayedDespawnTime has passed. From then on the creature goes on a drawn 0, unless it
    // is in sight.
    if (++_playerAbsenceTime <= Constants::DelayedDespawnTime ||
        RandomManager::Next(Constants::DelayedDespawnChance) != 0 || IsVisible())
        return false;
    Vanish();
    return true;
}

void LivingCreature::OnTick(int64_t tick) {
    DamageableEntity::OnTick(tick);
    // The base tick may dispose of the creature, and so may ageing when a young trader grows up.
    // Hence the question is asked twice.
    if (!IsDisposed()) AgeOneTick();
    if (!IsDisposed()) Brains().OnTick(tick);
}

void LivingCreature::Vanish() {
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
}

bool LivingCreature::DespawnWhenFar() {
    if (!_canDespawnOnBigDistance) return false;
    const float distance = Container->Network()->PlayerManager()->DistanceToNearest(VoxelPosition());
    // Beyond the immediate distance an unseen creature goes at once. Within DelayedDespawnDistance
    // it counts as near, and its absence starts over. In between, CheckSkipTick lets it go by
    // chance.
    const bool goes = distance > Container->SpawnManager()->GetImmidiateDespawnDistance() && !IsVisible();
    _playerIsNear = !goes && distance < Constants::DelayedDespawnDistance;
    if (_playerIsNear) _playerAbsenceTime = 0;
    if (goes) Vanish();
    return goes;
}

// --- Age and love

void LivingCreature::AgeOneTick() {
    // Below ADULT_DELIMITER the counter climbs through childhood; above it, it falls through the
    // rest after breeding. Love has to be caught first at its last tick, or it would run on as
    // such a rest.
    if (_ageLove == IN_LOVE_DELIMITER + 1)
        DisableLoveMode();
    else if (_ageLove > ADULT_DELIMITER)
        _ageLove--;
    else if (_ageLove < ADULT_DELIMITER && ++_ageLove == ADULT_DELIMITER)
        GrowUp();
}

void LivingCreature::GrowUp() {
    // A young trader is replaced by a new entity, as its kind changes. Others stay the same entity
    // and only change their looks and plans.
    if (Id() == EntityId::TraderBaby) return BecomeTrader();
    if (View()) {
        View()->SetScale(false);
        if (IsVillager(Id())) Helper::SetTraderTexture(*Container, Id(), true, *View());
    }
    Brains().PlanAction();
}

void LivingCreature::BecomeTrader() {
    const EntityId trade = SpawnEgg::GetRandomTrader();
    const EntityData adult{
        .Id = trade,
        .Pos = VoxelPosition(),
        .AdditionalData = {TraderSet::GetTraderConfiguration(trade).Tier, int(EntityId::TraderBaby)}};
    // Where there is no room it waits, as what comes from a file does.
    Container->SpawnManager()->ObligateSpawn(Chunk(), adult, {.stored = true});
    // Comes last, since the spawn above still needs this creature's column and position.
    Vanish();
}

void LivingCreature::EnableLoveMode() {
    ReactivateLoveMode();
    // After 599 ticks the counter stands at IN_LOVE_DELIMITER + 1, and the 600th ends the love.
    // The sum has to fit the int16_t of EntityData::AgeLove.
    _ageLove = IN_LOVE_DELIMITER + LoveTicks;
    Container->SpawnManager()->EntityPositionChanged(VoxelPosition(), *this);
}

void LivingCreature::ReactivateLoveMode() {
    // Without this the handle of hearts still running would be overwritten, and nothing could stop
    // them.
    StopHearts();
    _loveParticle = Container->ParticleManager()->ShowParticles(*this, ParticleType::Love, "InLove", HeartsSeconds);
}

void LivingCreature::DisableLoveMode() {
    _ageLove = ADULT_DELIMITER;
    StopHearts();
}

void LivingCreature::StopHearts() {
    // The handle is cleared before the stop, so a second call finds nothing to do.
    if (const auto hearts = std::exchange(_loveParticle, nullptr)) hearts->Stop();
}

void LivingCreature::MakeBreeded() {
    StopHearts();
    // Both rests have to stay at or below IN_LOVE_DELIMITER, or the countdown would meet the end
    // of love and break off early.
    _ageLove = IsVillager(Id()) ? VillagerBreedingRest : BreedingRest;
}

// --- Health and effects

IEffectManager* LivingCreature::Effects() const {
    return _effects->IsDisposed() ? nullptr : _effects.get();
}

void LivingCreature::RestoreHealth(float health) {
    // Healing doesn't raise the dead and stops at the maximum: 18 of 20 plus 5 gives 20.
    if (!IsDead()) SetCurHealth(std::min(CurHealth() + health, MaxHealth()));
}

bool LivingCreature::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    return Brains().ProduceImpact(damage, dir, item, damageType, who);
}

bool LivingCreature::IsFireresistant() const {
    // The controller's type is the answer: a kind resists fire by implementing IFireresistant.
    return dynamic_cast<const IFireresistant*>(Controller());
}

bool LivingCreature::HasImmunity(PotionType type) const {
    return std::ranges::count(Info().Immunity, type) > 0;
}

void LivingCreature::RaiseInWaterStateChanged(InLiquidState state) {
    DamageableEntity::RaiseInWaterStateChanged(state);
    Brains().RaiseInWaterStateChanged(state);
}

void LivingCreature::RaiseFireStateChangedEvent(FireState state) {
    DamageableEntity::RaiseFireStateChangedEvent(state);
    Brains().RaiseFireStateChangedEvent(state);
}

void LivingCreature::RaiseInLavaStateChanged(InLiquidState state) {
    DamageableEntity::RaiseInLavaStateChanged(state);
    Brains().RaiseInLavaStateChanged(state);
}

void LivingCreature::RaiseNearCactusStateChangedEvent(bool state) {
    DamageableEntity::RaiseNearCactusStateChangedEvent(state);
    Brains().RaiseNearCactusStateChanged(state);
}

void LivingCreature::RaiseSuffocatingStateChangedEvent(bool state) {
    DamageableEntity::RaiseSuffocatingStateChangedEvent(state);
    Brains().RaiseSuffocatingStateChanged(state);
}

// --- Enemies

void LivingCreature::AddEnemy(LivingCreature* other) {
    if (!other) return;
    // Enmity is entered on both sides, which lets ClearEnemyData find every row that names this
    // creature.
    EnemyTable[this].insert(other);
    EnemyTable[other].insert(this);
}

bool LivingCreature::IsEnemy(const LivingCreature* other) const {
    // A lookup with find adds no empty row for a creature without enemies, as the index operator
    // would.
    const auto enemies = EnemyTable.find(this);
    return enemies != EnemyTable.end() && enemies->second.contains(other);
}

void LivingCreature::ClearEnemyData() {
    const auto own = EnemyTable.extract(this);
    if (!own) return;
    // Removes this creature from its enemies' rows, so no pointer to it stays behind. Its own row
    // is already out, and indexing by itself would create it again.
    for (const LivingCreature* enemy : own.mapped())
        if (enemy != this) EnemyTable[enemy].erase(this);
}

bool LivingCreature::CanReachTarget(const LivingCreature& target) const {
    const Engine::Box targetBox = BoxAtPosition(target);
    if (targetBox.Overlaps(BoxAtPosition(*this))) return true;
    float distance = 0;
    // The distance is measured to the target's box, not to its middle. The walk through the blocks
    // comes last, as it costs the most.
    return targetBox.Hit({Position(), target.Position() - Position()}, distance) &&
           distance <= float(Info().MaxChaseDistance) &&
           !IsLineBlocked(Position(), target.Position(), *Container->World());
}

// --- Riding

void LivingCreature::SetVehicle(IVehicle* vehicle) {
    IVehicle* old = DamageableEntity::Vehicle();
    if (vehicle == old) return;
    // The link is cut before the old vehicle is told, so if that calls back with null, it ends at
    // the check above. Moving between vehicles thus passes through having none. The new vehicle
    // isn't told here; its passenger list is up to the caller.
    DamageableEntity::SetVehicle(nullptr);
    if (old)
        old->RemoveCreature(*this);
    else
        RemoveLeadLine(true);
    DamageableEntity::SetVehicle(vehicle);
    if (!IsDisposed()) OnVehicleChanged();
    VehicleChanged.Raise(old, vehicle);
}

// --- What is seen and heard of it

Engine::Animator* LivingCreature::Animator() const {
    return View() ? View()->Animator() : nullptr;
}

void LivingCreature::PlayAnimation(AnimantionType type) {
    if (!Animator()) return;
    // Riders sit still, except the player.
    if (Vehicle() && Id() != EntityId::Player) type = AnimantionType::Idle;
    if (type != AnimantionType::Idle) AnimatorUser.SetBool(AnimProp::ExitIdleId, true);
    if (type == AnimantionType::Run && !IsRunAnimationExist()) type = AnimantionType::Walk;

    AnimatorUser.SetBool(AnimProp::RunId, type == AnimantionType::Run);
    if (type == AnimantionType::Attack) {
        // An attack is a trigger and leaves the walking and dead flags as they are.
        AnimatorUser.SetTrigger(AnimProp::AttackId);
    } else {
        AnimatorUser.SetBool(AnimProp::WalkId, type == AnimantionType::Walk || type == AnimantionType::Fall);
        // The dead still stand idle or fall each frame, which must not raise them.
        AnimatorUser.SetBool(AnimProp::DeadId, type == AnimantionType::Dead || IsDead());
    }
    // The controller gets the type after the replacements above, so Walk for a kind that can't
    // run.
    Brains().PlayAnimationCore(type);
}

void LivingCreature::CheckAnimation() {
    const float walkSpeed = Info().MovementData.WalkSpeed;
    // Also keeps the division below from meeting a zero walking speed.
    if (walkSpeed <= 0 || !(IsWalking() || IsRunning() || IsSneaking())) return;
    // Steps keep pace with the ground: at a walking speed of 2, moving at 3 plays at 1.5, and at 3
    // for the young.
    AnimatorUser.SetFloat(AnimProp::MoveMultiplier, (IsAdult() ? 1 : 2) * MovementController().GetSpeed() / walkSpeed);
}

void LivingCreature::InvisiblityChangedCore() {
    if (View()) View()->ChangeLayer();
}

void LivingCreature::OnBecameVisible() {
    if (!IsDead()) DamageableEntity::OnBecameVisible();
}

void LivingCreature::OnViewTransformUpdated() {
    MovementController().UpdateInPlace();
    // Unlike the calls through Brains(), this one allows for a creature that has no controller
    // yet.
    if (_controller) _controller->OnViewTransformUpdated();
}

void LivingCreature::SetMeshRendererVisibility(bool value, EntityGo* view, bool first) {
    DamageableEntity::SetMeshRendererVisibility(value, view, first);
    Brains().SetMeshRendererVisibility(value, view, first);
}

void LivingCreature::SetLight(const ModelLight& light) {
    DamageableEntity::SetLight(light);
    Brains().SetLight(light);
}

Vector3 LivingCreature::FireParticleShift() const {
    return IsAdult() ? Info().HPFireParticleShift : Info().HPKidFireParticleShift;
}

Vector3 LivingCreature::FireParticleSizeSpeedLifetime() const {
    return IsAdult() ? Info().HPFireParticleSizeSpeedLifetime : Info().HPKidFireParticleSizeSpeedLifetime;
}

void LivingCreature::PlayHurtSound(const Engine::Ref<Engine::AudioClip>& clip, bool) {
    // The caller's flag is ignored; the creature's own age decides.
    DamageableEntity::PlayHurtSound(clip, !IsAdult());
}

}  // namespace Vantor::Cubora
