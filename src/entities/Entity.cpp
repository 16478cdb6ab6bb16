/*
 * Carries one world entity through repeated lives: Init fills it from a stored record, takes a
 * view from the pool and builds a movement controller; Dispose hands it back on a later
 * main-thread step. While it lives, the controller decides the motion, and the position, feet cell
 * and chunk kept here follow it. The chunk's entity list and the view have to stay in step with
 * that state, so cell changes and view swaps go through a few methods here. Looks, light, sounds
 * and components hang on the same object, and many steps expect Init to have run first.
 */
#include "entities/Entity.h"

#include <fmt/format.h>

#include "common/ResourceManager.h"
#include "common/Utils.h"
#include "engine/audio/AudioSource.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityDummyBehaviour.h"
#include "entities/views/EntityGo.h"
#include "environment/ISoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CamType.h"
#include "redstone/PressurePlateManager.h"
#include "shared/util/EnumNames.h"
#include "world/render/EntityCuller.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Quat;
using Engine::Vector3;

// An entity's position is half a block above its feet as they are drawn.
constexpr Vector3 DrawnFeet{0, -0.5f, 0};
// Squared and measured flat, so it stands for about 0.71 of a block.
constexpr float NearestSqrLookDistance = 0.5f;
constexpr float PushStepUp = 0.1f;
constexpr float HeardInFirstPerson = 15, HeardInThirdPerson = 25, HurtHeardWithin = 30, HurtPitchDeviation = 0.3f;

}  // namespace

Entity::Entity(IServiceLocator* container, EntityId id) : Container(container), _id(id) {
    if (container) container->EjectedGame().Subscribe(this, &Entity::OnEjectedGame);
}

// A view can still be attached here, as only OnPutToPool and Init release it.
Entity::~Entity() {
    if (_view) _view->Forget(*this);
}

// --- Life

void Entity::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    // Checked before anything is changed, so a refused record leaves the entity as it was.
    if (entityData.IsEmpty()) throw std::runtime_error("entityData must be set");
    _isDisposed = false;
    Input = {};
    // Comes before the controller, which is built from Info(), and ends any numbers that SetInfo
    // gave the last life.
    LoadInfo();
    CreateMovementController();
    // The culler outlives a stay in the pool; only OnEjectedGame drops it, and then the next Init
    // makes another.
    if (!_entityCuller) CreateCuller();

    // Needed when Init runs again without a trip through the pool, or the old view would be
    // dropped undisposed.
    ReleaseView();
    TemplateVariant = entityData.TemplateVariant;
    AttachGo(Container->PoolManager()->GetEntityGo(SpawnManagerExtentions::GetDefaultID(_id), TemplateVariant).Get());
    // Asks for the view at each call, so it copes with a view that was swapped or is gone.
    AnimatorUser.Init([this] { return _view ? _view->Animator() : nullptr; });

    _chunk = chunk;
    // Overrides run with the new chunk but still the old position, rotation and AdditionalData.
    ResetParameters();
    NetTrPosition = _position = Utils::ToV3(entityData.Pos);
    NetRotY = entityData.Rotation;
    NetIsPose = false;
    NetRecord = 0;
    _rotation = Quat::Euler(0, entityData.Rotation, 0);
    // Both start at the spawn cell, so the first cell change is compared with it and not with a
    // cell of an earlier life.
    _feetCell = _prevFeetCell = entityData.Pos;
    TerrainSpawnType = entityData.SpawnType;
    // A stored entity keeps its identity; one without a Guid gets a new one here.
    _guid = entityData.Guid == Orbweave::Guid::Empty ? Orbweave::Guid::NewGuid() : entityData.Guid;
    _timestamp = entityData.Timestamp;
    AdditionalData = entityData.AdditionalData;
    // Has to follow the position, which the controller works from.
    _movementController->UpdateInPlace();

    if (options.manualContinuation) return;
    InitView();
    PostInit();
}

void Entity::LoadInfo() {
    _info = &Container->ResourceManager()->GetInfo(_id);
}

void Entity::CreateMovementController() {
    // The former controller is destroyed here, so a reference kept from MovementController()
    // doesn't survive an Init.
    _movementController =
        std::make_unique<Cubora::MovementController>(*this, Info().MovementData, Container, Info().IsFatMove);
}

// Needs the view that Init attached. The view must know its entity before it can jump to its
// place, and visibility is forced because a pooled view may still carry the state of its last use.
void Entity::PostInit() {
    _view->SetEntity(this);
    _view->JumpToPosition();
    SetMeshRendererVisibility(IsAlwaysVisible(), _view.Get(), true);
    Container->World()->WorldBuilded.Subscribe(this, &Entity::InitstateOnWorldBuilded);
    SetLight(_view->LastLight());
}

// Runs once per subscription: it unsubscribes first, then repeats the placing and lighting that
// Init and PostInit did, now that the world is built.
void Entity::InitstateOnWorldBuilded() {
    Container->World()->WorldBuilded.Unsubscribe(this, &Entity::InitstateOnWorldBuilded);
    MovementController().UpdateInPlace();
    _view->SetLight();
    SetLight(_view->LastLight());
}

// State is reset before the event, so handlers already see the cleared entity.
void Entity::RaiseDeathDisposedAction() {
    ResetParameters();
    OnDeathDisposed.Raise();
}

// The flag makes a second call do nothing, so the entity can't be put into the pool twice. Players
// are marked and unregistered but never pooled here.
void Entity::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    // The entity may be disposed of before the world is built, with this subscription still open.
    if (const auto world = Container->World()) world->WorldBuilded.Unsubscribe(this, &Entity::InitstateOnWorldBuilded);
    if (const auto plates = Container->PressurePlateManager()) plates->Unregister(*this);
    if (_id == EntityId::Player) return;
    // Whoever disposes of an entity is often inside one of its own steps, and goes on using it.
    ScheduleToMainThread([this] { Container->PoolManager()->Put(this, SpawnManagerExtentions::GetDefaultID(_id)); });
}

void Entity::OnGetFromPool() {
    _isDisposed = false;
}

// The controller is only disposed, not freed; the next Init replaces it. AnimatorUser goes before
// the view, through which it finds its animator.
void Entity::OnPutToPool() {
    _chunk = nullptr;
    if (_movementController) _movementController->Dispose();
    _position = Utils::ToV3(Vector3i::Undefined);
    _currentLightLevel = 0;
    AnimatorUser.Dispose();
    ReleaseView();
}

void Entity::OnEjectedGame() {
    Container->EjectedGame().Unsubscribe(this, &Entity::OnEjectedGame);
    DisposeCuller();
}

// --- What it is

const CreatureInfo& Entity::Info() const {
    // Before LoadInfo the numbers of the kind are looked up at each call, so this works on an
    // entity that was never initialised.
    return _info ? *_info : Container->ResourceManager()->GetInfo(_id);
}

// The copy is made before the former one is freed, so passing Info() itself works. References
// taken from an earlier SetInfo copy end here, and the existing movement controller is not
// rebuilt.
void Entity::SetInfo(const CreatureInfo& info) {
    _ownInfo = std::make_unique<CreatureInfo>(info);
    _info = _ownInfo.get();
}

// Only the cell and the yaw are written, so the place within the cell is lost. Without a chunk, as
// for players, the dimension is given as Upper.
void Entity::GetEntityData(EntityData& entityData) const {
    entityData.Init(_id, VoxelPosition(), _rotation.EulerAngles().y);
    entityData.AdditionalData = AdditionalData;
    entityData.dimension = _chunk ? DimensionType(_chunk->WorldPos().Dimension) : DimensionType::Upper;
    entityData.SpawnType = TerrainSpawnType;
    entityData.Guid = _guid;
    entityData.Timestamp = _timestamp;
    entityData.TemplateVariant = TemplateVariant;
}

EntityData Entity::GetEntityData() const {
    EntityData entityData;
    GetEntityData(entityData);
    return entityData;
}

void Entity::MakeDummy() {
    _dummy = std::make_unique<EntityDummyBehaviour>(*this);
}

void Entity::ShowRecord(const EntityData& entityData) {
    AdditionalData = entityData.AdditionalData;
}

std::string Entity::ToString() const {
    return fmt::format("{}: {}", Orbweave::ToString(_id), _guid.ToString());
}

// --- Where it is

Vector3i Entity::VoxelPosition() const {
    return Utils::ToV3i(Position());
}

// Picks the stronger horizontal axis, and a tie goes to North or South: (0.7, 0, 0.7) is North,
// while (0.6, 0, -0.8) fails the first two tests and is South.
Direction Entity::GetLookDirection() const {
    const Vector3 look = Forward();
    if (look.z >= std::abs(look.x)) return Direction::North;
    if (look.x >= std::abs(look.z)) return Direction::East;
    return -look.z >= std::abs(look.x) ? Direction::South : Direction::West;
}

void Entity::SetLook(float yaw) {
    _rotation = Quat::Euler(0, yaw, 0);
}

// Height is dropped, so the body turns but never tilts. A target 3 above and 0.5 aside gives 0.25,
// below the limit, and the entity keeps its look instead of spinning over a near-zero direction.
void Entity::LookAtTarget(Vector3 target, float lerp) {
    const Vector3 way = (target - Position()) * Vector3(1, 0, 1);
    if (way.SqrLength() >= NearestSqrLookDistance) _rotation = Lerp(_rotation, Quat::LookRotation(way), lerp);
}

Engine::Box Entity::BoundBox() const {
    return Info().BoundBox;
}

// Follows the view, not Position(), so it matches what is on the screen while the two differ.
Engine::Box Entity::RealBoundBox() const {
    return View() ? BoxWhereDrawn(View()->Position()) : Engine::Box();
}

// BoundBox's centre is taken as a point at foot level and raised by extents.y. With position y 10,
// centre y 0 and extents.y 0.9, the feet are drawn at 9.5 and the box is centred at 10.4.
Engine::Box Entity::BoxWhereDrawn(Vector3 position) const {
    const Engine::Box box = BoundBox();
    return {position + DrawnFeet + box.centre + Vector3::Up * box.extents.y, box.extents};
}

// Unlike the body's box, the centre isn't raised, so BoundBoxHead must give the true middle of the
// head above the feet.
Engine::Box Entity::RealBoundBoxHead() const {
    if (!View()) return {};
    const Engine::Box box = BoundBoxHead();
    return {View()->Position() + DrawnFeet + box.centre, box.extents};
}

// The cell comes from the controller's feet, not from `pos`. Both cells are shifted before the
// splash check, which compares them; this happens even when the early return below skips the chunk
// work.
void Entity::OnVoxelPositionChanged(Vector3i pos) {
    const VoxelPtr feet = MovementController().FeetPtr();
    _prevFeetCell = std::exchange(_feetCell, feet.WorldPos());
    CheckSplashParticles();
    if (!_chunk || !feet.HasValue() || _isDisposed) return;
    // Marks the column that is being left, or stayed in; MoveToChunk marks the one entered.
    _chunk->MarkAsChanged(true);
    MoveToChunk(*feet.Chunk());
}

// It is listed in the new column first, so that a save in between doesn't miss it.
void Entity::MoveToChunk(Cubora::Chunk& chunk) {
    if (&chunk == _chunk) return;
    chunk.Entities().Add(this);
    // There must be a current chunk, as it is used unchecked. Chunk() already names the new one
    // while the old list drops the entity.
    std::exchange(_chunk, &chunk)->Entities().Remove(this);
    chunk.MarkAsChanged(true);
}

// Splashes only on the way from a cell without water down into one with it; sinking from water to
// water shows nothing, yet still returns true.
bool Entity::CheckSplashParticles() {
    if (_feetCell.y >= _prevFeetCell.y) return false;
    auto isWater = [&](Vector3i cell) {
        return Container->World()->GetBlockData(cell).ItemId() == ItemId::Flowing_Water;
    };
    if (isWater(_feetCell) && !isWater(_prevFeetCell))
        Container->ParticleManager()->ShowWaterSplash({_position.x, std::trunc(_position.y), _position.z});
    return true;
}

// --- Moving

MovementUpdateData Entity::MovementData() {
    // Input and vertical input are zeroed as they are read, so a second call before new input
    // yields a step without any.
    return {.Position = Position(),
            .Forward = Forward(),
            .Rotation = _rotation,
            .Input = std::exchange(Input, {}),
            .VerticalInput = std::exchange(_verticalInput, 0),
            .RunSpeedUp = RunSpeedUp()};
}

void Entity::Jump() {
    MovementController().Jump(1);
}

void Entity::JumpRelease() {
    MovementController().JumpRelease();
}

void Entity::EnableFly(bool enable) {
    MovementController().EnableFly(enable);
}

// A guest's copy isn't pushed, since the host tells where it is.
void Entity::Propel(Vector3 direction, float force) {
    if (IsDummy()) return;
    MovementController().InstantFly(direction, force, Forward(), PushStepUp, false);
}

// This and the queries below read the controller's present state, so they throw before the first
// Init.
bool Entity::IsGrounded() const {
    return MovementController().IsGrounded();
}

bool Entity::InLiquid() const {
    return MovementController().IsInLiquid();
}

bool Entity::InJumpState() const {
    return MovementController().State() == StateKind::Jump;
}

bool Entity::InSoarState() const {
    return MovementController().State() == StateKind::Soar;
}

bool Entity::IsWalking() const {
    return MovementController().SpeedState() == SpeedKind::Walk;
}

bool Entity::IsRunning() const {
    return MovementController().SpeedState() == SpeedKind::Run;
}

bool Entity::IsSneaking() const {
    return MovementController().SpeedState() == SpeedKind::Sneaking;
}

bool Entity::IsShooting() const {
    return MovementController().HandState() == HandsState::Shoot;
}

// --- The view

EntityGo* Entity::View() const {
    return _view.Get();
}

// A null view is logged and the current one stays attached.
void Entity::AttachGo(EntityGo* go) {
    if (!go) return DebugVantor::LogError("AttachGo go == null");
    _view = go;
}

// Lets go of the view without disposing it, unlike ReleaseView; its owner must see to it.
void Entity::DetachGo() {
    if (!_view) DebugVantor::LogError("DettatchGo View == null");
    _view = nullptr;
}

void Entity::ReleaseView() {
    if (_view) _view->Dispose();
    _view = nullptr;
}

// The player is null when there is none or it is of another class, and is passed on as such.
void Entity::CreateCuller() {
    const auto* player = dynamic_cast<ClientPlayerController*>(Container->LocalPlayer().Get());
    _entityCuller = std::make_unique<EntityCuller>(Container, player, *this);
}

void Entity::DisposeCuller() {
    _entityCuller = nullptr;
}

void Entity::CheckVisibility() {
    if (_entityCuller) _entityCuller->CheckVisibility();
}

bool Entity::IsVisible() const {
    return _view && _view->IsVisible();
}

void Entity::OnBecameVisible() {
    SetMeshRendererVisibility(true, View(), false);
}

void Entity::OnBecameInvisible() {
    SetMeshRendererVisibility(false, View(), false);
}

void Entity::SetMeshRendererVisibility(bool value, EntityGo* view, bool first) {
    if (view && (first || view->IsVisible() != value)) view->SetIsVisible(value);
}

// The level is kept even without a view, so CurrentLightLevel still answers.
void Entity::SetLight(const ModelLight& light) {
    _currentLightLevel = light.Level;
    if (_view) _view->SetLight(light);
}

Vector3 Entity::FireParticleShift() const {
    return Info().HPFireParticleShift;
}

Vector3 Entity::FireParticleSizeSpeedLifetime() const {
    return Info().HPFireParticleSizeSpeedLifetime;
}

// --- Sounds

void Entity::PlaySound(SoundEntityType soundType) {
    // A failure in sound is logged and goes no further, so it can't break off the step that asked
    // for it.
    try {
        const IGameSettings& settings = *Container->GameSettings();
        Engine::AudioSource* source = _view ? _view->Sound() : nullptr;
        if (!source || settings.SoundVolume() <= 0) return;
        source->SetVolume(settings.SoundVolume());
        source->SetMaxDistance(CamType(settings.CamType()) == CamType::FPC ? HeardInFirstPerson : HeardInThirdPerson);
        // A hurt sound uses the clip already set on the view's source, the others are fetched by
        // type. All of them go through PlayHurtSound, so an override of it changes every sound
        // played here.
        PlayHurtSound(
            soundType == SoundEntityType::Hurt ? source->Clip() : Container->SoundsManager()->GetClip(soundType),
            false);
    } catch (const std::exception& error) {
        DebugVantor::LogError(
            fmt::format("Ex={}, View is null={}, Container is null={}", error.what(), !_view, !Container));
    }
}

void Entity::PlayHurtSound(const Engine::Ref<Engine::AudioClip>& clip, bool isBaby) {
    if (!clip) return;
    ISoundManager& sounds = *Container->SoundsManager();
    sounds.PlayAudioClip(clip, {.WorldPos = Position(),
                                .Pitch = sounds.GetRndPitch(HurtPitchDeviation, isBaby ? 2 : 1),
                                .MaxDistance = HurtHeardWithin,
                                .SpatialBlend = 1});
}

// --- Components

void Entity::RemoveComponent(IVantorComponent* component) {
    const auto found = std::ranges::find(_components, component, &std::unique_ptr<IVantorComponent>::get);
    // A null pointer ends here too, which lets AddVantorComponent pass on an old component that
    // didn't exist.
    if (found == _components.end()) return;
    // Taken out of the list before Dispose, so a component that looks for others or changes the
    // list then doesn't meet itself or upset the search. It is destroyed on return.
    const auto removed = std::move(*found);
    _components.erase(found);
    removed->Dispose();
}

// Starts from the front each time instead of iterating, as each removal shifts the list and a
// Dispose may change it further.
void Entity::RemoveAllVantorComponents() {
    while (!_components.empty()) RemoveComponent(_components.front().get());
}

}  // namespace Vantor::Cubora
