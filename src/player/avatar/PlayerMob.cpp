/*
 * Runs the player's body in the world: it takes commands, moves the body or its vehicle, picks the
 * animation to show and reports death and revival. InitBody makes the model and waits for its
 * Started event, OnStart then waits for the world to be built, and StartLiving places the body and
 * turns on the frame and tick handlers. On foot, Move mostly leaves its input behind for OnUpdate
 * to use in the next frame, while in a vehicle it goes straight to the vehicle. Health and
 * exhaustion live with the owning controller, not here. ClientPlayerController is null for an
 * owner of another kind, so camera and hands are reached through helpers that accept null.
 */
#include "player/avatar/PlayerMob.h"

#include "common/LockExtensions.h"
#include "common/Vector3Extension.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "entities/IVehicle.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/Item.h"
#include "player/ClientPlayerController.h"
#include "player/IArmor.h"
#include "player/IPlayerStats.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/MockPlayerCreatureController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/SkinId.h"
#include "player/avatar/hands/HandsController.h"
#include "player/avatar/input/IControllable.h"
#include "shared/types/PlayerData.h"
#include "tools/debug/DebugContainer.h"
#include "tools/debug/DrawHelper.h"
#include "world/blocks/BlockHelper.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"
#include "world/storage/AABBHelper.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Need;
using Engine::Vector3;

namespace {

constexpr float DeathParticleDuration = 2;

// Reaches the controlled object through the input controller and does nothing if a link of that
// chain is null.
void StopSneaking(const ClientPlayerController* player) {
    const IInputController* input = player ? player->InputController() : nullptr;
    if (input && input->Controllee()) input->Controllee()->EnableSneaking(false);
}

CameraController* CameraOf(const ClientPlayerController* player) {
    return player ? player->Camera() : nullptr;
}

HandsController* HandsOf(const ClientPlayerController* player) {
    return player ? player->HandsController() : nullptr;
}

}  // namespace

// Stands where PlayerMob is a complete type, which the conversion to its base pointer needs.
LivingCreature* IPlayerController::Creature() const {
    return &PlayerMob();
}

// --- Beginning and end

PlayerMob::PlayerMob(IPlayerController* owner, IServiceLocator* container)
    : LivingCreature(container, EntityId::Player),
      PlayerController(owner),
      ClientPlayerController(dynamic_cast<Cubora::ClientPlayerController*>(owner)) {
    SetController(std::make_unique<MockPlayerCreatureController>());
    AddVantorComponent<FireParticleSystemComponent>(
        std::make_unique<PlayerFireParticleSystemComponent>(container, *this), true);
}

PlayerMob::~PlayerMob() = default;

void PlayerMob::InitBody(const Engine::Ref<Engine::SceneObject>& model, float viewHeight) {
    Input = {};
    LoadInfo();
    CreateMovementController();
    _playerGo = Engine::Instantiate(*model)->GetComponent<Cubora::PlayerGo>();
    _playerGo->GetTransform().SetLocalPosition({0, viewHeight, 0});
    _playerGo->Started.Add(this, &PlayerMob::OnStart);
}

// The model sits half a unit below its origin. The audio listener goes on it too, so sound is
// heard from where the body is.
void PlayerMob::Init(const Engine::Ref<Engine::SceneObject>& model) {
    InitBody(model, -0.5f);
    AttachGo(_playerGo.Get());
    _playerGo->SetEntity(this);
    _playerGo->AddComponent<Engine::AudioListener>();
    _playerGo->SetShadowVisibility();
    MovementController().UpdateInPlace();
}

// The world's event only schedules StartLiving, which touches scene objects and so has to run on
// the main thread.
void PlayerMob::OnStart() {
    _start.Add(this, &PlayerMob::StartLiving);
    Container->World()->WorldBuilded.Subscribe(this, [this] { ScheduleToMainThread(_start.Weak()); });
    Container->World()->WorldDestroyed.Subscribe(this, [this] { RunFrames(false); });
}

// The start is corrected before the model is placed and before the first frame can run. A player
// who begins in the air gets the flying pose at once.
void PlayerMob::StartLiving() {
    CorrectStartPosition();
    _playerGo->GetTransform().SetPosition(Position());
    RunFrames(true);
    SetLight();
    RunTicks(true);
    if (!InSoarState()) return;
    _playerGo->PlayJumpAnimation();
    _playerGo->PlayFlyIdleState();
}

// Acts on a new world only, so a loaded one keeps its recorded points. Outside the Upper dimension
// the spawn and respawn points stay as they are.
void PlayerMob::CorrectStartPosition() {
    if (!Container->GameData()->WorldData.IsNew) return;
    Vector3i cell = RoundToV3i(Position());
    Container->World()->CorrectPosition(cell, cell);
    PlayerData& record = Need(PlayerController->PlayerData());
    if (record.DimensionType == DimensionType::Upper) record.SpawnPosition = record.RespawnPosition = cell;
}

// Removing first keeps a single subscription however often this is called with true; otherwise
// OnUpdate could run twice in a frame.
void PlayerMob::RunFrames(bool run) {
    Engine::Event<>& frames = Container->EngineEvents()->OnUpdate();
    frames.Remove(this, &PlayerMob::OnUpdate);
    if (run) frames.Add(this, &PlayerMob::OnUpdate);
}

// Removes first as RunFrames does, because both StartLiving and OnResurrect turn the ticks on.
void PlayerMob::RunTicks(bool run) {
    Signal<int64_t>& ticks = Container->EngineEvents()->OnTick();
    ticks.Unsubscribe(this, &PlayerMob::OnTick);
    if (run) ticks.Subscribe(this, &PlayerMob::OnTick);
}

void PlayerMob::OnEjectedGame() {
    SetItemInHand(nullptr);
    Dispose();
    DropSubscriptions();
    LivingCreature::OnEjectedGame();
}

// --- Commands

void PlayerMob::Move(Vector2 input) {
    // A boat obeys its driver alone, and only while the client controller allows it; a passenger's
    // input is dropped. The driver test comes first, so Need is reached only for the driver. Other
    // vehicles take the input as it is.
    if (IVehicle* vehicle = Vehicle()) {
        const auto* boat = dynamic_cast<const Boat*>(&vehicle->Entity());
        if (!boat || (boat->Driver() == this && Need(ClientPlayerController).CanDriveBoatVehicle)) vehicle->Move(input);
        return;
    }
    PushCarts(input);
    // Normalising keeps diagonals from being faster: (1, 1) has length 1.41 and becomes about
    // (0.71, 0.71). The value stays until the next Move or until OnUpdate clears it.
    Input = Vector3(input.Normalised());
}

// Only tries the lock, so a busy entity list costs this one push instead of stalling the caller.
void PlayerMob::PushCarts(Vector2 input) {
    const auto spawner = Container->SpawnManager();
    const std::unique_lock lock(spawner->EntitiesLock, std::try_to_lock);
    if (!lock) return;
    const Vector3 way = Rotation() * Vector3(input.x, 0, input.y), from = _playerGo->Position();
    for (Entity* entity : spawner->Entities()) {
        const Vector3 towards = entity->Position() - from;
        // Skips what is more than one unit away or behind the direction of movement. With way (0,
        // 0, 1), a cart at offset (0.6, 0, 0.6) has squared length 0.72 and dot product 0.6, so it
        // is pushed; at (0.8, 0, 0.8) the squared length is 1.28 and it is passed over. Zero input
        // gives a dot product of 0, so carts in reach then get a zero move.
        if (towards.SqrLength() > 1 || Dot(towards, way) < 0) continue;
        if (auto* cart = dynamic_cast<Cart*>(entity)) cart->Move({way.x, way.z});
    }
}

void PlayerMob::Jump() {
    _jumpState = JumpButtonState::JumpPressed;
    if (IVehicle* vehicle = Vehicle()) return vehicle->Jump();
    // Read before the jump, which may take the body off the ground.
    const bool wasGrounded = IsGrounded();
    Entity::Jump();
    // A held button asks in every frame; only a leap tires.
    if (wasGrounded && InJumpState()) Need(PlayerController->PlayerStats()).IncreaseExhaustion(ExhaustionType::Jumping);
}

// Tells both the vehicle and the body, so a jump begun on foot also ends if the player has mounted
// since.
void PlayerMob::JumpRelease() {
    _jumpState = JumpButtonState::Idle;
    if (IVehicle* vehicle = Vehicle()) vehicle->JumpRelease();
    Entity::JumpRelease();
}

void PlayerMob::MoveVertical(float dir) {
    Vehicle() ? Vehicle()->MoveVertical(dir) : LivingCreature::MoveVertical(dir);
}

void PlayerMob::EnableFly(bool enable) {
    MovementController().EnableFly(enable);
    if (ClientPlayerController) ClientPlayerController->TriggerEnableFlyEvent(enable);
    _playerGo->SetShadowVisibility();
}

// Running can't be turned on in a vehicle, but turning it off goes through there too.
void PlayerMob::EnableRun(bool enable) {
    MovementController().EnableRunning(enable && !Vehicle());
}

// Getting off has to be noticed before the base call replaces the vehicle. The camera's input is
// zeroed on mounting because OnUpdate returns before SetInput while riding, and the last walking
// input would linger. The closing Jump makes the rider leap off.
void PlayerMob::SetVehicle(IVehicle* vehicle) {
    const bool getsOff = !vehicle && Vehicle();
    LivingCreature::SetVehicle(vehicle);
    if (CameraController* camera = CameraOf(ClientPlayerController); camera && vehicle) camera->SetInput({});
    if (getsOff) Jump();
}

// Boats and carts are told by class, horses and pigs by id. Any other vehicle leaves the current
// pose as it is.
void PlayerMob::OnVehicleChanged() {
    if (ClientPlayerController) ClientPlayerController->VehicleChanged();
    if (!Vehicle()) return _playerGo->PlayIdleState();
    const Entity& vehicle = Vehicle()->Entity();
    if (dynamic_cast<const Boat*>(&vehicle)) return _playerGo->PlayInBoatState(0);
    if (dynamic_cast<const Cart*>(&vehicle)) return _playerGo->PlayInMinecartState();
    if (vehicle.Id() == EntityId::Horse) _playerGo->PlayOnHorseState();
    if (vehicle.Id() == EntityId::Pig) _playerGo->PlayOnPigState();
}

// True for a passenger as well: it asks whether a player is driving the boat and moving, not
// whether this one is.
bool PlayerMob::IsBoatDriving() const {
    const auto* boat = Vehicle() ? dynamic_cast<const Boat*>(&Vehicle()->Entity()) : nullptr;
    return boat && boat->HasPlayerDriver() && boat->IsDriverMoving();
}

// The result refers to a member that the next call fills again, so copy it to keep it longer.
const std::vector<SurroundingBlock>& PlayerMob::GetDigBlocks(const Engine::Ray& ray, float dist) {
    AABBHelper::GetDigBlocks(*Container, ray, dist, _digBlocks);
    return _digBlocks;
}

// --- Each frame and each tick

static void DrawColumnOf(Vector3i position) {
    const Vector2i corner = BlockHelper::WorldToChunkPosition(position);
    const Vector3 size{Chunk::SIZE_X, Chunk::SIZE_Y, Chunk::SIZE_Z}, half{0.5f, 0.5f, 0.5f};
    // Blocks are centred on whole coordinates, hence the shift by half. With a width of 16 and a
    // corner at 32, the centre is 32 - 0.5 + 8 = 39.5 and the box spans 31.5 to 47.5.
    DrawHelper::DrawBox({Vector3(float(corner.x), 0, float(corner.z)) - half + size / 2, size / 2},
                        Engine::Color::White, 0);
}

void PlayerMob::OnUpdate() {
    _playerGo->FollowBody();
    if (DebugContainer::DrawPlayerChunkBoundsEnabled) DrawColumnOf(VoxelPosition());
    UpdateDynamicLight();
    // A failure in lighting is logged here so that the frame still gets to its movement.
    try {
        SetLight();
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
    if (InLiquid()) StopSneaking(ClientPlayerController);
    // Comes before the early returns below, so a pressed jump is still released when the player is
    // held still or riding.
    AdvanceJumpButton();

    // Input and running are dropped, but the movement controller still gets its call. This comes
    // before the vehicle branch, so it holds for riders too.
    if (IsHeldStill()) {
        Input = {};
        EnableRun(false);
        return MovementController().Move(MovementData());
    }
    if (IsGrounded()) _playerGo->StopJumpAnimation();
    if (!InSoarState()) _playerGo->ResetOffset();
    // The vehicle carries the body, so neither Move nor ShowMove runs and the pose from
    // OnVehicleChanged stays. Leaving a crashed one goes through SetVehicle, with its leap.
    if (Vehicle()) {
        if (Vehicle()->IsCrashed()) SetVehicle(nullptr);
        return;
    }
    // A copy, so the camera and the animation see the same input whatever the move does to the
    // member.
    const Vector3 input = Input;
    if (CameraController* camera = CameraOf(ClientPlayerController)) camera->SetInput(input);
    MovementController().Move(MovementData());
    ShowMove(input);
}

// Detects release by the absence of new Jump calls. After the last call, the first update turns
// JumpPressed into JumpReleased and the second calls JumpRelease. A held button sets JumpPressed
// again each frame and never gets that far.
void PlayerMob::AdvanceJumpButton() {
    if (_jumpState == JumpButtonState::JumpPressed)
        _jumpState = JumpButtonState::JumpReleased;
    else if (_jumpState == JumpButtonState::JumpReleased)
        JumpRelease();
}

bool PlayerMob::IsHeldStill() const {
    return CurHealth() <= 0 || PlayerController->IsEnteringPortal() || Need(PlayerController->PlayerStats()).IsDead() ||
           _isDeathAnimPlaying;
}

// The order is the priority: bow over running, running over sneaking, sneaking over walking.
// Without input the body idles even when sneaking. If nothing matches, the previous pose stays.
void PlayerMob::ShowMove(Vector3 input) {
    Cubora::PlayerGo& view = *_playerGo;
    if (input == Vector3::Zero) return InSoarState() ? view.PlayFlyIdleState() : view.PlayIdleState();
    if (InSoarState() && (IsShooting() || IsRunning() || IsWalking())) return view.PlayFlyMoveState(input);
    if (IsShooting()) return view.PlayWalkWithBowState();
    if (IsRunning()) return view.PlayRunState();
    if (IsSneaking()) return view.PlaySneakState();
    if (IsWalking()) view.PlayWalkState();
}

void PlayerMob::OnTick(int64_t tick) {
    CheckHazards();
    DamageController().OnTick(tick);
}

// --- Life and death

float PlayerMob::CurHealth() const {
    return Need(PlayerController->PlayerStats()).Health();
}

void PlayerMob::SetCurHealth(float value) {
    Need(PlayerController->PlayerStats()).SetHealth(value);
}

void PlayerMob::RestoreHealth(float health) {
    Need(PlayerController->PlayerStats()).RestoreHealth(health);
}

// Returns false even when the impact was passed on. The lent pointer owns nothing, so it and its
// copies are valid only as long as the caller's item.
bool PlayerMob::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    // The item stays with the caller; the player only looks at it.
    const std::shared_ptr<Item> lent(std::shared_ptr<Item>(), item);
    if (!IsDead()) PlayerController->ProduceImpactInternal(damage, dir, lent, damageType, who);
    return false;
}

void PlayerMob::IncreaseExhaustion(ExhaustionType type) {
    if (!IsDead()) PlayerController->IncreaseExhaustionInternal(type);
}

void PlayerMob::Push(float value, Vector3 dir) {
    PlayerController->Propel(dir, value);
}

void PlayerMob::ResetParameters() {
    LivingCreature::ResetParameters();
    if (_playerGo) _playerGo->ResetAnimations();
    if (HandsController* hands = HandsOf(ClientPlayerController)) hands->FpHand().ResetAnimations();
}

// Only the ticks stop, and with them hazards and damage. Frames go on, with IsHeldStill keeping
// input out.
void PlayerMob::OnDeath() {
    if (Vehicle()) Vehicle()->RemoveCreature(*this);
    if (HandsController* hands = HandsOf(ClientPlayerController)) hands->FpHand().SetIsEnable(false);
    PlayDeathAnimation();
    StopSneaking(ClientPlayerController);
    RunTicks(false);
}

void PlayerMob::PlayDeathAnimation() {
    if (!_playerGo) return;
    _playerGo->ResetAnimations();
    // Cleared first, so a second death doesn't report its end twice.
    _deathAnimEnd.Clear();
    _deathAnimEnd.Add(this, &PlayerMob::OnDeathAnimFinished);
    _playerGo->PlayDeath(_deathAnimEnd.Weak());
    _isDeathAnimPlaying = true;
}

void PlayerMob::OnDeathAnimFinished() {
    Container->ParticleManager()->ShowPlayerDeath(_playerGo->Position(),
                                                  {.IsGirl = Container->GameSettings()->Gender() == SkinId::Girl,
                                                   .Duration = DeathParticleDuration,
                                                   .IsInWater = MovementController().IsHeadInWater()});
    _playerGo->HideBody();
    // Raised before the flag falls, so listeners still find the player held still.
    DeathAnimPlayingFinished.Raise();
    _isDeathAnimPlaying = false;
}

void PlayerMob::OnResurrect() {
    // The fall may not have ended; nothing else would let the body move again.
    _isDeathAnimPlaying = false;
    ResetParameters();
    IEffectManager& effects = Need(Effects());
    effects.Init();
    // OnDeath disabled this hand; it comes back only if it is the one in use.
    if (HandsController* hands = HandsOf(ClientPlayerController))
        hands->FpHand().SetIsEnable(&hands->CurrentHand() == &hands->FpHand());
    PlayerController->TakeItemInHand(_itemInHand);
    // HideBody took the armour away too, and ShowBody brings back only skin, hair and clothes, so
    // each piece is worn again. Its effects are applied as a change from nothing, after Init;
    // empty slots are passed on as well.
    for (const IArmor::Piece& piece : PlayerController->Armor().ArmorItems()) {
        if (piece) _playerGo->Wear(*piece);
        effects.UpdateArmor(nullptr, piece);
    }
    InvisiblityChangedCore();
    _playerGo->SetShadowVisibility();
    RunTicks(true);
}

// Without effects the body counts as visible. Armour isn't touched, so it still shows on an
// invisible player.
void PlayerMob::InvisiblityChangedCore() {
    if (!_playerGo) return;
    _playerGo->ShowBody(!Effects() || !Effects()->IsInvisible());
    if (HandsController* hands = HandsOf(ClientPlayerController)) hands->FpHand().UpdateHandsVisibility();
}

void PlayerMob::RaiseFireStateChangedEvent(FireState state) {
    if (CameraController* camera = CameraOf(ClientPlayerController)) camera->Ignite(state != FireState::None);
    LivingCreature::RaiseFireStateChangedEvent(state);
}

}  // namespace Vantor::Cubora
