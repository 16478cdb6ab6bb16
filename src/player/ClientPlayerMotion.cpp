// Where the local player is, how it moves and where it looks.
#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Camera.h"
#include "entities/IVehicle.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/animals/Horse.h"
#include "entities/catalogue/animals/Pig.h"
#include "entities/movement/MovementController.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sky/FogController.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/NetworkBehaviourProxy.h"
#include "player/avatar/IHeadController.h"
#include "player/avatar/PlayerGo.h"
#include "player/controllers/ClientPlayerParts.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "world/generation/IGenerator.h"
#include "world/generation/OvalHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// A full turn has 360 / 15 = 24 steps; UpdateRotationIndex acts only when the yaw passes from one
// to another.
constexpr int DegreesOfRotationStep = 15;

// Tells whether the rider directs the vehicle or is merely carried. Boats and carts count without
// further conditions, a horse needs a saddle, and a pig needs a saddle and the carrot on a stick
// in the rider's hand. An empty hand may come as null.
bool IsSteered(IVehicle& vehicle, const Item* held) {
    const EntityId id = vehicle.Entity().Id();
    if (id == EntityId::Boat || id == EntityId::Cart) return true;
    if (const auto* pig = dynamic_cast<Pig*>(&vehicle))
        return pig->IsSaddled() && held && held->ItemId == ItemId::Carrot_On_A_Stick;
    const auto* horse = dynamic_cast<Horse*>(&vehicle);
    return id == EntityId::Horse && horse && horse->IsSaddled();
}

}  // namespace

// --- Ticks and frames

void ClientPlayerController::AttachWorldEvents() {
    // Detaching first makes a second call harmless: without it, OnTick and OnUpdated would be
    // subscribed twice and run twice.
    DetachWorldEvents();
    _container->EngineEvents()->OnTick().Subscribe(this, &ClientPlayerController::OnTick);
    _container->EngineEvents()->OnUpdate().Add(this, &ClientPlayerController::OnUpdated);
}

void ClientPlayerController::DetachWorldEvents() {
    _container->EngineEvents()->OnTick().Unsubscribe(this, &ClientPlayerController::OnTick);
    _container->EngineEvents()->OnUpdate().Remove(this, &ClientPlayerController::OnUpdated);
}

void ClientPlayerController::OnTick(int64_t tickCount) {
    // During a portal journey neither the stats nor the remembered positions move on, until
    // PortalEnteredPostActions clears the flag.
    if (IsEnteringPortal()) return;
    {
        // The lock covers the stats and both position changes, so the handlers of the position
        // events raised below run while TickLocker is held. Keep them short, and don't let them
        // wait for a thread that needs this lock.
        std::lock_guard lock(_container->SpawnManager()->TickLocker);
        PlayerStats()->OnTick(tickCount);
        // The new cell is stored before the moved event goes out, so a handler of that event
        // already reads it from CurrentPosWorld(). Steps within one cell raise nothing.
        if (const Vector3i cell = RoundToV3i(TrPosition()); cell != CurrentPosWorld()) {
            SetCurrentPosWorld(cell);
            _container->EventManager()->RaisePlayerMovedEvent(this, cell);
        }
        if (const Vector3i corner = ChunkCornerOf(TrPosition()); corner != CurrentPosChunk()) {
            UpdateFog();
            SetCurrentPosChunk(corner);
        }
    }
    UpdateActionButton();
    _parts->GameAnalytics.InGameTimerUpdate();
}

void ClientPlayerController::OnUpdated() {
    const MovementController& movement = PlayerMob().MovementController();
    // A dead body still stuck in a block gets the block hidden, not shown.
    if (movement.SuffocatingInSolid() && !PlayerMob().IsDead()) {
        _parts->Suffocation.ShowBlock(movement.HeadPtr().BlockData(), movement.HeadPtr().WorldPos());
    } else {
        _parts->Suffocation.HideBlock();
    }
    // Sleeping leaves the suffocation view above up to date but skips all that follows: spawning,
    // fishing, fog and music.
    if (InBed()) return;

    SpawnManagerBase& spawner = *_container->SpawnManager();
    const bool isPlaying = InputController()->InGameplay() && !PlayerMob().IsDead();
    // Brings spawning back after something has stopped it, as LeaveDimension does. It has to wait
    // until the player is alive and in gameplay, and worlds with evolution disabled never get it
    // started from here.
    if (isPlaying && spawner.Stopped() && !_container->World()->IsEvolutionDisabled()) spawner.Start();
    _parts->Fishing.OnUpdate();
    UpdateFog();
    _parts->BiomeMusic.CheckBiomeMusic();
}

void ClientPlayerController::UpdateFog() const {
    if (!Engine::OnMainThread()) return;  // workers tell of rendered chunks too; the next frame does it
    EnvironmentManager()->FogController()->UpdateFogSize(TrPosition(), TrRotation());
}

// --- Where it is

Engine::Vector3 ClientPlayerController::TrPosition() const {
    return PlayerMob().Position();
}
Engine::Quat ClientPlayerController::TrRotation() const {
    return PlayerMob().Rotation();
}
Engine::Transform* ClientPlayerController::Head() const {
    return PlayerMob().PlayerGo()->Head();
}
int ClientPlayerController::SideSize() const {
    return OvalHelper::WorldSizeToSideSize(WorldSize());
}

Vector3i ClientPlayerController::CurrentPosWorld() const {
    // The position is three numbers, and the setter may run on another thread. The lock keeps a
    // reader from getting a mix of old and new coordinates, and the copy returned needs no lock.
    std::lock_guard lock(_positionLock);
    return _currentWorldPos;
}

Vector3i ClientPlayerController::CurrentPosChunk() const {
    std::lock_guard lock(_positionLock);
    return _currentChunkPos;
}

void ClientPlayerController::SetCurrentPosWorld(Vector3i value) {
    if (value == _currentWorldPos) return;
    // Raised before the lock is taken and before the value is stored. A handler may therefore call
    // CurrentPosWorld(), but gets the old cell from it; the new one comes as the argument.
    OnPlayerWorldPosChange.Raise(this, _currentWorldPos, value);
    std::lock_guard lock(_positionLock);
    _currentWorldPos = value;
}

void ClientPlayerController::SetCurrentPosChunk(Vector3i value) {
    const Vector3i old = _currentChunkPos;
    if (value == old) return;
    // As with the cell, handlers run outside the lock and still read the old chunk from
    // CurrentPosChunk().
    OnPlayerChunkPosChange.Raise(this, old, value);
    _parts->BiomeMusic.CheckBiomeMusic();
    {
        std::lock_guard lock(_positionLock);
        _currentChunkPos = value;
    }
    // Comes after the store, so whatever reads CurrentPosChunk() during the refresh gets the new
    // chunk. The old one is passed along because it can't be read back any more.
    _parts->RefreshMaterials.RefreshMaterials(old, value);
}

// Brings both remembered positions up to date without waiting for a tick. Unlike OnTick it does
// not raise the event manager's moved event; only the two change events of this class go out, and
// only if the value differs.
void ClientPlayerController::UpdateCurrentPosition() {
    SetCurrentPosChunk(ChunkCornerOf(TrPosition()));
    SetCurrentPosWorld(RoundToV3i(TrPosition()));
}

// --- How it moves

void ClientPlayerController::EnableFly(bool enable) {
    // Three cases end here: flying is disabled, flight is asked for while riding, or the body is
    // already in the wanted state. Riding blocks only the start, so VehicleChanged can still end a
    // flight after the vehicle is set.
    if (_isFlyingDisabled || (enable && PlayerMob().Vehicle()) || PlayerMob().InSoarState() == enable) return;
    // Sneaking has to end first, since the two states exclude each other; EnableSneaking in turn
    // refuses to start while the body soars.
    if (enable) EnableSneaking(false);
    PlayerMob().EnableFly(enable);  // the body has FlyActivated raised
    if (!enable) return;
    // Counts the starts only, as landing has returned above. The first flight is reported as
    // \"Start\", the second and later ones as \"InGame\".
    _activateFlyCounter++;
    FirebaseAnalyticsController::Instance().SendUserFlyStart(_activateFlyCounter,
                                                             _activateFlyCounter == 1 ? "Start" : "InGame");
}

void ClientPlayerController::ReanimateFlying() {
    // Flips the permission to fly. If flying was disabled, allows becomes true, the flag is
    // cleared, flight starts and the flag stays false. If it was permitted, allows is false,
    // flight ends and the flag becomes true. The flag has to be clear during EnableFly, which
    // would otherwise return without doing anything.
    const bool allows = std::exchange(_isFlyingDisabled, false);
    EnableFly(allows);
    _isFlyingDisabled = !allows;
}

void ClientPlayerController::EnableSneaking(bool enable) {
    Cubora::PlayerMob& body = PlayerMob();
    // Soaring or being in liquid blocks only the start of sneaking; ending it goes through in
    // both.
    if ((enable && (body.InSoarState() || body.InLiquid())) || body.IsSneaking() == enable) return;
    body.MovementController().EnableSneaking(enable);
    SneakActivated.Raise(enable);
    // The shield follows the sneaking: it goes up when sneaking starts on foot, and down when it
    // stops or when the player is riding.
    ShieldController& shields = HandsController()->ShieldController();
    if (enable && !body.Vehicle()) {
        shields.ActivateShield();
    } else {
        shields.DeactivateShield();
    }
}

void ClientPlayerController::EnableRun(bool enable) {
    // On the weakest devices a wish to run turns into a stop, so a player who is already running
    // is halted as well.
    if (_container->GameSettings()->Performance() == DevicePerformance::ExtraLow) enable = false;
    if (PlayerMob().IsRunning() == enable) return;
    if (enable) EnableSneaking(false);
    PlayerMob().EnableRun(enable);
}

void ClientPlayerController::VehicleChanged() {
    EnableFly(false);
    IVehicle* vehicle = PlayerMob().Vehicle();
    // No vehicle means the player has just got off. The body then turns to where the camera looks,
    // so the view doesn't jump.
    if (!vehicle) return SyncFaceDirectionOfPlayerMobAndCamera(SyncDirType::PlayerMobDirToCameraDir);
    FirebaseAnalyticsController::Instance().SendTransport(
        vehicle->Entity().Id(),
        IsSteered(*vehicle, ItemInHand().get()) ? TransportType::Controlled : TransportType::Uncontrolled);
}

// --- Where it looks

Engine::Transform* ClientPlayerController::CameraTr() const {
    return _parts->CameraTr.Get();
}
Engine::Vector3 ClientPlayerController::CameraStart() const {
    return Camera()->GetTransform().Position();
}
void ClientPlayerController::Look(Engine::Vector2 delta) {
    Camera()->Look(delta);
}
void ClientPlayerController::StartForcedLookingAtPos(Vector3i target) {
    Camera()->StartForceLookingAt(Utils::ToV3(target));
}
void ClientPlayerController::StopForcedLookingAtPos() {
    Camera()->StopForceLookingAt();
}

void ClientPlayerController::LookAtTarget(Engine::Vector3 position) {
    // The body turns first because the camera then copies its yaw; the other way round it would
    // copy the old one.
    PlayerMob().LookAtTarget(position, 1);
    SyncFaceDirectionOfPlayerMobAndCamera(SyncDirType::CameraDirToPlayerMobDir);
}

void ClientPlayerController::SyncFaceDirectionOfPlayerMobAndCamera(SyncDirType syncType) {
    // The type names first the one that is turned and then the one it follows. The camera takes
    // only the yaw of the body, so its pitch is not copied from there.
    if (syncType == SyncDirType::CameraDirToPlayerMobDir) {
        Camera()->SetLook(TrRotation().EulerAngles().y);
    } else {
        PlayerMob().SetLook(Camera()->GetLook());
    }
}

void ClientPlayerController::UpdateRotationIndex(bool update) {
    // Rounded to whole degrees, then divided without remainder: a yaw of 44 gives 44 / 15 = 2, and
    // 45 gives 3.
    const int index = Engine::RoundToInt(TrRotation().EulerAngles().y) / DegreesOfRotationStep;
    // The new index is stored even when update is false. A later call within the same step then
    // finds no change and builds nothing.
    if (std::exchange(_rotationIndex, index) == index || !update) return;
    _container->Generator()->BuildWorld(*this);
    UpdateFog();
}

void ClientPlayerController::AttachBlueprintCamera(IControllable& controls,
                                                   Engine::Transform& blueprintCameraTransform) {
    // From here until DettachBlueprintCamera, CameraTr() gives the blueprint's transform and input
    // goes to its controls. CameraStart(), Look() and SkyColor() still use the player's own
    // camera, which is disabled but not replaced. The two methods must be called as a pair.
    Camera()->SetEnabled(false);
    _parts->CameraTr = &blueprintCameraTransform;
    InputController()->SetControllee(&controls);
    HandsController()->SetCamTypeTp();
    EnvironmentManager()->FogController()->DisableFog();
}

void ClientPlayerController::DettachBlueprintCamera() {
    _parts->CameraTr = &Camera()->GetTransform();
    Camera()->SetEnabled(true);
    InputController()->SetControllee(&_parts->Controls);
    HandsController()->ResetCamType();
    EnvironmentManager()->FogController()->EnableFog();
}

void ClientPlayerController::SetCameraInverseMode(bool value) {
    // A body may have no head controller, and Peers() may be null; each is passed over by itself,
    // so the other still gets the value.
    if (IHeadController* head = PlayerMob().PlayerGo()->HeadController()) head->SetInverseMode(value);
    if (Peers()) Peers()->SendCameraInverseMode(value);
}

void ClientPlayerController::SetGoShadowVisibility() {
    PlayerMob().PlayerGo()->SetShadowVisibility();
}

Engine::Color ClientPlayerController::SkyColor() const {
    return Engine::Need(Camera()->MainCamera()).Background();
}

void ClientPlayerController::SetSkyColor(Engine::Color value) {
    // The task may run after this call has returned. It therefore holds the camera instead of this
    // controller, and checks it before use.
    InvokeInMainThread([camera = _parts->Camera, value] {
        if (camera) camera->MainCamera()->SetBackground(value);
    });
}

// --- What changes around it

void ClientPlayerController::OnFocus(bool focused) {
    // Losing the focus pauses the input and regaining it resumes. Once the game is to end, or
    // while there are no parts or no input yet, the change is ignored.
    if (!_gameToEnd && _parts && _parts->Input) _parts->Input->SetPauseState(!focused);
}

void ClientPlayerController::OnNickNameChanged(const std::string& nickName) {
    SetNickname(nickName);
    if (Rules::IsShared(*_container->GameData()) && Peers()) Peers()->UpdateNickname(nickName);
}

void ClientPlayerController::OnRenderDistanceChanged(int prev, int curr) {
    // A world that is loaded whole doesn't depend on the render distance, so neither the size nor
    // the pools change there.
    if (prev == curr || _container->GameData()->WorldData.LoadWholeWorld) return;
    _worldSize = curr;
    GameAnalyticsController::Instance().SendWorldSize(curr);
    _container->PoolManager()->Resize();
    // On the main thread: a world that is no longer built tells input and camera so inside the call.
    ScheduleToMainThread([self = Engine::Ref<ClientPlayerController>(this)] {
        // By the time the task runs, the controller or its container may be gone; then there is
        // nothing left to rebuild.
        if (self && self->_container) self->_container->Generator()->RebuildWorld(*self);
    });
}

void ClientPlayerController::OnCamTypeChanged(int) {
    if (auto* flames = PlayerMob().GetVantorComponent<FireParticleSystemComponent>())
        flames->UpdateFireState(PlayerMob().InFire() != FireState::None);
    SetGoShadowVisibility();
}

void ClientPlayerController::OnWeatherChanged(bool active) {
    if (active) {
        _parts->WeatherColliders->Activate(this);
    } else {
        _parts->WeatherColliders->Deactivate();
    }
}

}  // namespace Vantor::Cubora
