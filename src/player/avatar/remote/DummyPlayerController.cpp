/*
 * Stands in for a player of another device: it follows the network entity, animates a pooled body
 * and keeps a creature that local things can hit. Init builds these and hooks the world's events;
 * from then on a tick updates the rounded positions and a late frame moves and animates the body.
 * Hits on the creature go out through the network entity, and its health comes from the player's
 * record. The methods that play actions or put on armour pass straight to the body, so they need
 * Init first.
 */
#include "player/avatar/remote/DummyPlayerController.h"

#include <cmath>

#include "common/Vector3Extension.h"
#include "engine/animation/Animator.h"
#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/IHeadController.h"
#include "player/avatar/SkinsManager.h"
#include "player/avatar/hands/TPHandController.h"
#include "player/avatar/remote/RemotePlayerMob.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "shared/types/ArmorSlots.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/TileContents.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DummyPlayerController);

using Engine::Need;
using Engine::Vector3;

namespace {

// Squared, so the limit is a step of about 0.003 units.
constexpr float LeastStepSqr = 1e-5f;  // in a frame; less is standing
// The first is squared as well: a look target more than 5 units off is jumped to. The second is
// the share of the way covered per second.
constexpr float FarLookSqr = 25, LookSpeed = 8;
constexpr float ArrivalDistance = 0.1f;
constexpr float SkyHeight = 100;
constexpr float DigSeconds = 0.6f;

}  // namespace

// --- Beginning and end

DummyPlayerController::DummyPlayerController() = default;
// Defined here, where RemotePlayerMob is a complete type, as the unique_ptr needs to delete it.
DummyPlayerController::~DummyPlayerController() = default;

// The order matters: the body is chosen by Gender, the nickname is written on the body, and the
// creature takes its first position from this object. The two events come last, so their listeners
// find a complete player.
void DummyPlayerController::Init(const std::string& id, const std::string& nickName, int gender, int skin) {
    IServiceLocator& locator = IServiceLocator::Current();
    _playerId = id;
    _playerData = locator.GameData()->GetPlayerData(id);
    Gender = static_cast<uint8_t>(gender);
    _skin = skin;
    MakeBody();
    SetNickname(nickName);

    locator.SkinsManager()->Initialized().Subscribe(this, &DummyPlayerController::DressBody);
    locator.World()->WorldBuilded.Subscribe(this, &DummyPlayerController::AttachWorldEvents);
    locator.World()->WorldDestroyed.Subscribe(this, &DummyPlayerController::DetachWorldEvents);
    locator.EjectedGame().Subscribe(this, &DummyPlayerController::OnEjectedGame);
    UpdateCurrentPosition();
    MakeCreature();
    locator.EventManager()->RaisePlayerRegistered(this);
    OnPlayerInited.Raise(this);
}

void DummyPlayerController::MakeBody() {
    // Any gender other than 1 gets the girl's body.
    const EntityId kind = Gender == 1 ? EntityId::SpectatorBoy : EntityId::SpectatorGirl;
    _body = IServiceLocator::Current().PoolManager()->GetEntityGo(kind, 0).As<SpectatorGO>();
    _body->Indestructible = true;
    _body->SetPlayerDummy(this);
    Engine::Transform& place = _body->GetTransform();
    // The body hangs below this object with no offset or turn of its own, so moving this object
    // moves the body.
    place.SetParent(&GetTransform(), false);
    place.SetLocalPosition(Vector3::Zero);
    place.SetLocalRotation(Engine::Quat::Identity);
    _body->Animator()->SetAlwaysAnimate(true);
    _body->ShowBody(true);
    _body->SetVisibility(true);

    // A separate transform for the head controller, which the session can move without turning the
    // body.
    _cameraTransform = &Engine::SceneObject::Create("CameraTransform", &GetTransform())->GetTransform();
    Need(_body->HeadController()).SetCamera(_cameraTransform.Get());
}

// Creatures, shots and blasts of this device meet it.
void DummyPlayerController::MakeCreature() {
    _creature = std::make_unique<RemotePlayerMob>(*this, &IServiceLocator::Current(),
                                                  [this](float damage, Vector3 direction, DamageType type) {
                                                      // While there is no network entity, the hit is
                                                      // dropped.
                                                      if (Peers()) Peers()->SendHit(damage, direction, type);
                                                  });
}

void DummyPlayerController::DressBody() {
    // With no skin to be had, the body keeps the look it came with.
    if (const auto skin = IServiceLocator::Current().SkinsManager()->SkinOrDefault(Gender, _skin)) _body->Wear(*skin);
}

void DummyPlayerController::OnEjectedGame() {
    DropSubscriptions();
    // From here on Creature() gives null and IsDead() is false.
    _creature = nullptr;
}

void DummyPlayerController::OnDestroy() {
    // Gone before the event below, so its listeners already get null from Creature().
    _creature = nullptr;
    // At shutdown the locator or its event manager may be gone before this object, so both are
    // checked.
    if (const IServiceLocator* locator = IServiceLocator::Instance(); locator && locator->EventManager())
        locator->EventManager()->RaisePlayerDisposed(this);
}

void DummyPlayerController::AttachWorldEvents() {
    // A world built a second time would otherwise bring each handler in twice. On the first one
    // there is nothing to detach yet.
    DetachWorldEvents();
    IEngineEvents& events = *IServiceLocator::Current().EngineEvents();
    events.OnTick().Subscribe(this, &DummyPlayerController::OnTick);
    events.OnLateUpdate().Add(this, &DummyPlayerController::OnLateFrame);
}

void DummyPlayerController::DetachWorldEvents() {
    IEngineEvents& events = *IServiceLocator::Current().EngineEvents();
    events.OnTick().Unsubscribe(this, &DummyPlayerController::OnTick);
    events.OnLateUpdate().Remove(this, &DummyPlayerController::OnLateFrame);
}

// --- Each frame

NetworkBehaviourProxy* DummyPlayerController::Peers() const {
    return Proxy ? Proxy->Entity() : nullptr;
}

void DummyPlayerController::OnLateFrame() {
    // The position comes first, since the distance to the camera, the arrival and the step below
    // are all measured from it. Without an entity the player stays where he was.
    if (const NetworkBehaviourProxy* entity = Peers()) FollowEntity(*entity);
    _body->GetObject().SetActive(IsInThisDimension() && !IsAroundCamera());
    if (!_isReady) Arrive();
    // Movement is judged from the place in the last frame, as nothing shown here tells whether the
    // player walks. A step of 0.01 gives 0.0001, which is above the limit, so he walks.
    const bool moves = (TrPosition() - _prevPosition).SqrLength() > LeastStepSqr;
    _prevPosition = TrPosition();
    IsDead() ? _body->PlayDeath(nullptr) : _body->ShowMove(moves);
    // Zero means that no dig is being shown, so the animation is stopped once and not in each
    // later frame.
    if (_digsUntil > 0 && Engine::Clock::Now() > _digsUntil) {
        _digsUntil = 0;
        _body->PlayDigAnimation(false);
    }
    _body->SetLight();
}

bool DummyPlayerController::IsInThisDimension() const {
    const auto player = IServiceLocator::Current().LocalPlayer();
    // Until there is a local player to compare with, the body counts as being in the same
    // dimension.
    return !player || player->PlayerData()->DimensionType == _playerData->DimensionType;
}

bool DummyPlayerController::IsDead() const {
    return _creature && _creature->IsDead();
}

// From within, a body is a few brown walls.
bool DummyPlayerController::IsAroundCamera() const {
    // The space is an upright cylinder around this object's position. A camera 0.5 aside and 1.6
    // above is inside it and hides the body; one 0.7 aside is not.
    constexpr float Width = 0.6f, Height = 2;
    const auto player = IServiceLocator::Current().LocalPlayer();
    const CameraController* camera = player ? player->Camera() : nullptr;
    if (!camera) return false;
    const Vector3 way = camera->GetTransform().Position() - TrPosition();
    return std::hypot(way.x, way.z) < Width && std::abs(way.y) < Height;
}

void DummyPlayerController::FollowEntity(const NetworkBehaviourProxy& entity) {
    GetTransform().SetPosition(entity.GetPosition());
    GetTransform().SetRotation(entity.GetRotation());
    IHeadController& head = Need(_body->HeadController());
    // His camera flies around him, and he lies on his back.
    if (IsDead()) return head.SetPosition(TrPosition() + Vector3::Up * SkyHeight);
    // Despite its name, the head rotation is used as a point in the world to look at, and compared
    // with the point looked at now.
    const Vector3 now = head.LookAtPosition(), target = entity.GetHeadRotation();
    const bool jumps = (target - now).SqrLength() > FarLookSqr;
    // In a frame of 0.02 seconds the point covers 0.16 of the way left. The clamp keeps a long
    // frame from overshooting: 0.2 seconds would give 1.6.
    head.SetPosition(jumps ? target : Lerp(now, target, Engine::Clamp01(Engine::Clock::Delta() * LookSpeed)));
}

// Doors and what hangs on a wall leave room for him, and onto what is low he steps.
static bool Buries(const BlockData& cell, bool atFeet) {
    if (!BlockOf(cell).IsCollider()) return false;
    const Engine::Box box = GetBoundBox(cell);
    // The box is measured from the middle of the cell. A full block, with centre 0 and extent 0.5,
    // covers the middle; a thin plate with centre 0.45 and extent 0.05 does not.
    const bool isInTheMiddle = std::abs(box.centre.x) < box.extents.x && std::abs(box.centre.z) < box.extents.z;
    // At the feet, a box whose top is at or below the middle of the cell is stepped onto. In the
    // cell above, height makes no difference.
    return isInTheMiddle && (!atFeet || box.Max().y > 0);
}

// Whatever was built at the spawn point meanwhile would bury the player.
void DummyPlayerController::Arrive() {
    const Vector3 place = TrPosition();
    // A place within 1 of the origin is taken as not known yet. Otherwise the player must be
    // within 0.1 of his spawn position; until then this is tried again each frame.
    if (place.Length() <= 1 || (place - Utils::ToV3(_playerData->SpawnPosition)).Length() > ArrivalDistance) return;
    // Set before the check below, so the player counts as arrived even where no blocks are
    // cleared, and the clearing isn't repeated.
    _isReady = true;
    IServiceLocator& locator = IServiceLocator::Current();
    if (!Rules::KeepsWorld(*locator.GameData())) return;
    EvolvedBlocks cleared;
    // The cell of the feet and the one above it.
    for (const Vector3i cell : {RoundToV3i(place), RoundToV3i(place) + Vector3i::Up}) {
        const VoxelPtr voxel(locator, cell);
        if (!voxel.HasValue() || !Buries(voxel.BlockData(), cell == RoundToV3i(place))) continue;
        ITileEntityManager& tiles = *locator.TileEntityManager();
        // The contents are spilled while the tile entity is still registered and the block still
        // in place, since both are looked up by the cell.
        TileContents::Spill(tiles.GetTileEntity(locator.World()->GetBlockDataPosition(cell, false)), cell, locator);
        tiles.UnregisterTileEntity(locator.World()->GetBlockData(cell), cell);
        locator.World()->AddUpdatedBlock(cleared, cell, BlockDatas::AirBlock);
    }
    // Both cells go into one update.
    locator.World()->UpdateBlockWithRender(cleared);
}

// --- What the player does

void DummyPlayerController::PlayDigAnimation() {
    // Each call moves the end: with calls at 10.0 and 10.4 seconds the digging stops at 11.0, not
    // at 10.6.
    _digsUntil = Engine::Clock::Now() + DigSeconds;
    _body->PlayDigAnimation(true);
}

void DummyPlayerController::PlayAttackAnimation() {
    _body->PlayAttackAnimation();
}

void DummyPlayerController::PlayPutAnimation() {
    _body->PlayPutAnimation();
}

void DummyPlayerController::EnableBow(bool isShooting, float charge) {
    _body->Hand().PlayBowShootAnimation(isShooting, charge);
}

void DummyPlayerController::ShowMessage(const std::string& message) {
    _body->ShowChatMessage(message);
}

void DummyPlayerController::SetCameraInverseMode(bool value) {
    Need(_body->HeadController()).SetInverseMode(value);
}

// --- What the player wears

void DummyPlayerController::UpdateArmor(int index, const Item* item) {
    // Checked before the index picks a piece from BodyArmor, as it may come from outside that
    // range.
    if (index < 0 || index >= int(BodyArmor.size())) return;
    // A void item counts as nothing worn, just like null.
    if (!item || item->ItemId == ItemId::Void)
        return _body->EnableArmor(BodyArmor[size_t(index)], ItemMaterial::None, {.enable = false});
    _body->EnableArmor(BodyArmor[size_t(index)], item->ItemProperties.Armor.ItemMaterial,
                       {.enchanted = !item->ItemProperties.Enchantment.Enchantments.empty()});
}

void DummyPlayerController::UpdateShield(std::shared_ptr<Item> item) {
    _body->Hand().WearShield(std::move(item));
}

void DummyPlayerController::TakeItemInHand(std::shared_ptr<Item> item) {
    _body->Hand().SetItem(std::move(item));
}

void DummyPlayerController::EnableQuiver(bool enable) {
    _body->Quiver()->SetEnabled(enable);
}

// --- INetworkPlayer

void DummyPlayerController::SetNickname(const std::string& value) {
    _nickname = value;
    _body->SetNickName(value, Team::None);
    // Raised last, so a listener that asks for the nickname gets the new one.
    NicknameChanged.Raise(this);
}

LivingCreature* DummyPlayerController::Creature() const {
    return _creature.get();
}

Vector3 DummyPlayerController::TrPosition() const {
    return GetTransform().Position();
}
Engine::Quat DummyPlayerController::TrRotation() const {
    return GetTransform().Rotation();
}

Vector3i DummyPlayerController::CurrentPosWorld() const {
    // The lock keeps a reader on another thread from seeing a position half written.
    std::lock_guard lock(_positionLock);
    return _currentWorldPos;
}

Vector3i DummyPlayerController::CurrentPosChunk() const {
    std::lock_guard lock(_positionLock);
    return _currentChunkPos;
}

void DummyPlayerController::UpdateCurrentPosition() {
    // Block and chunk are compared separately, so a step within one chunk raises the first event
    // alone.
    SetPosition(_currentWorldPos, RoundToV3i(TrPosition()), OnPlayerWorldPosChange);
    SetPosition(_currentChunkPos, ChunkCornerOf(TrPosition()), OnPlayerChunkPosChange);
}

void DummyPlayerController::SetPosition(Vector3i& stored, Vector3i value,
                                        Engine::Event<INetworkPlayer*, Vector3i, Vector3i>& changed) {
    // Repeated ticks in the same place raise nothing.
    if (value == stored) return;
    // Raised before the lock is taken, because a listener may call CurrentPosWorld or
    // CurrentPosChunk, which take the same lock and would hang. Listeners still read the old
    // position there and get the new one as the last argument.
    changed.Raise(this, stored, value);
    std::lock_guard lock(_positionLock);
    stored = value;
}

}  // namespace Vantor::Cubora
