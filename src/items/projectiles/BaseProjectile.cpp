/*
 * Flies an item along a fixed arc until a creature or a block stops it, it sinks to the bottom of
 * the world, or it is ended from outside. Shoot and ShootEntity both lead to Launch, which sets up
 * the view and the state of the flight and starts the routine. Each frame is cut into short
 * pieces; each piece moves the view, asks the kind of projectile, then looks for creatures and
 * last for blocks. During flight the view leads and the item's position follows. _isFlying is the
 * shared switch: once StopShootRoutine clears it, the routine ends.
 */
#include "items/projectiles/BaseProjectile.h"

#include <cmath>

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "entities/IVehicle.h"
#include "entities/ai/IDropManager.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/events/Signal.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemGO.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/render/IParticleManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr double FlightGravity = 9.81, BobberGravity = 40;
// Every shot is flatter than it was aimed.
constexpr float ShareOfElevation = 0.75f;
// The movement controller counts heights from the floor of a cell, views from its middle.
constexpr Engine::Vector3 AboveView{0, 0.49f, 0};
// A frame's way is flown in pieces no longer than this, so that it passes over no creature.
constexpr float LongestStride = 0.9f;
// A squared distance: the shooter is spared for about 2.45 blocks.
constexpr float SqrWayOfFirstBlocks = 6;
// Also squared: ending more than 0.05 short of the goal counts as being stopped by a block.
constexpr float SqrShortfallOfACollision = 0.0025f;
constexpr float HighestLanding = 126;

}  // namespace

ShotOptions ShotOptions::From(LivingCreature& shooter) const {
    ShotOptions options = *this;
    options.exclude1 = &shooter;
    options.exclude2 = shooter.Vehicle() ? &shooter.Vehicle()->Entity() : nullptr;
    return options;
}

struct BaseProjectile::Arc {
    Vector3 start, heading;
    float forward, upward;  // speeds at the start
    float gravity;

    // The start lies at t = 0. With an upward speed of 10 and a gravity of 9.81, one second later
    // it is 10 - 4.905 = 5.095 higher. The heading's y is left out, since the climb is already in
    // `upward`.
    Vector3 At(float t) const {
        return start + Vector3(heading.x * forward * t, (upward - gravity * t / 2) * t, heading.z * forward * t);
    }
    // In degrees, positive while it climbs, 0 at the top of the arc and negative on the way down.
    float SlopeAt(float t) const { return std::atan2(upward - gravity * t, forward) * Engine::RadiansToDegrees; }
};

struct BaseProjectile::Stride {
    Vector3 finalPos;
    // The last point that it tried, before blocks had their say, and its cell.
    Vector3 lastUnconstrained;
    VoxelPtr curVoxel;
};

BaseProjectile::BaseProjectile(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age)
    : DropableItem(container, pos, item, age, nullptr) {
    // No column lists what flies.
    Chunk = nullptr;
    _movementController =
        std::make_unique<Cubora::MovementController>(*this, MovementBaseData{.FlySpeed = 25}, &container, false);
    _movementController->SetMoveState(StateKind::Soar);
}

BaseProjectile::~BaseProjectile() = default;

// --- Launching

void BaseProjectile::Shoot(float speed, Vector3 angle, Vector3 dir, ShotOptions options) {
    // Pitch grows downwards and may come as 0 to 360, while elevation grows upwards: a pitch of 30
    // gives -30, and 330 gives 30.
    Launch(speed, angle.x <= 90 ? -angle.x : 360 - angle.x, angle.y, dir, options);
}

bool BaseProjectile::ShootEntity(float speed, Vector3 start, Vector3 finish, ShotOptions options) {
    const Vector3 way = finish - start, level(way.x, 0, way.z);
    const double x = level.Length(), y = way.y, sqrSpeed = double(speed) * speed;
    // Below 0 no elevation reaches the target. At speed 10 and a level distance of 10 it is 10000
    // - 9624 = 376, which leads to an elevation of about 39 degrees; adding the root instead of
    // subtracting it would give the high arc, about 51.
    const double discriminant = sqrSpeed * sqrSpeed - FlightGravity * (FlightGravity * x * x + 2 * y * sqrSpeed);
    // The speed was squared above, so a negative one has to be caught by itself.
    if (discriminant < 0 || speed <= 0) return false;

    const auto elevation = float(std::atan2(sqrSpeed - std::sqrt(discriminant), FlightGravity * x));
    const float yaw = std::atan2(level.x, level.z) * Engine::RadiansToDegrees;
    Launch(speed, elevation * Engine::RadiansToDegrees, yaw, level.Normalised() * std::cos(elevation), options);
    return true;
}

void BaseProjectile::Launch(float speed, float elevation, float yaw, Vector3 dir, const ShotOptions& options) {
    OnGround = false;
    // The view must exist before ViewTr is used below.
    ItemGO = GetItemGo();
    ItemGO->Init(Container, ItemPosition(), *this, {});
    ItemGO->SetFlying(true);
    // A view's x axis is turned along the flight, so a yaw of 90, which is along x, needs no turn.
    // The slope can then be set as a turn about z.
    ViewTr().SetLocalEulerAngles({0, options.isBobber ? yaw : yaw - 90, 0});
    ItemGO->MeshTr().SetLocalScale(MeshScale());

    CanDrop = options.canDrop;
    Piercing = options.piercing;
    SetCanBeAddedToInventory(options.canBeAddedToInventory);
    _exclude1 = options.exclude1;
    _exclude2 = options.exclude2;
    _excludeJustFirstBlocks = options.firstBlocks;
    _pierced.clear();
    // Matches no real cell, so the first one is tested for creatures too.
    _previousBlockPos = Vector3i::Undefined;
    TravelTime = 0;
    _isFlying = true;
    const float level = std::hypot(dir.x, dir.z);
    // Elevation is negated back into a pitch as Shoot takes it. The y completes a unit vector, 0.8
    // for x = 0.6 and z = 0; the max keeps rounding from putting a negative number under the root.
    _launched = {speed, {-elevation, yaw, 0}, {dir.x, std::sqrt(std::max(1 - level * level, 0.0f)), dir.z}};
    // Both subscriptions are taken back in StopShootRoutine; whatever is added here must be
    // removed there.
    Container.EjectedGame().Subscribe(this, &BaseProjectile::OnEjectedGame);
    Container.World()->PreSaveHook.Add(this, &BaseProjectile::FallBeforeSave);

    const float radians = elevation * ShareOfElevation * Engine::DegreesToRadians;
    // The arc starts at the item's own position. ShootEntity uses its `start` only to aim, so the
    // two should agree.
    const Arc arc{.start = ItemPosition(),
                  .heading = dir,
                  .forward = std::cos(radians) * speed,
                  .upward = std::sin(radians) * speed,
                  .gravity = float(options.isBobber ? BobberGravity : FlightGravity)};
    ItemGO->StartRoutine(ShootCor(std::static_pointer_cast<BaseProjectile>(shared_from_this()), arc));
}

Engine::Ref<ItemGO> BaseProjectile::GetItemGo() {
    return Container.PoolManager()->GetItemGO();
}

void BaseProjectile::StopShootRoutine() {
    // Dispose and the end of the routine both come here; only the first call after a launch does
    // anything.
    if (!std::exchange(_isFlying, false)) return;
    if (ItemGO) ItemGO->SetFlying(false);
    Container.EjectedGame().Unsubscribe(this, &BaseProjectile::OnEjectedGame);
    if (IWorld* world = Container.World()) world->PreSaveHook.Remove(this, &BaseProjectile::FallBeforeSave);
}

void BaseProjectile::Dispose() {
    StopShootRoutine();
    DropableItem::Dispose();
}

void BaseProjectile::OnEjectedGame() {
    Dispose();
}

void BaseProjectile::FallBeforeSave() {
    // Without CanDrop it flies on through the save.
    if (CanDrop) DisposeAndDrop(ItemPosition(), Cubora::DropType::InstantPlace);
}

// --- Flying

Engine::Routine BaseProjectile::ShootCor(std::shared_ptr<BaseProjectile> self, Arc arc) {
    // In the first frame both times are 0, so the starting point itself is tested before anything
    // moves. After that each frame flies from `since` to TravelTime, which is advanced just before
    // the wait.
    float since = 0;
    while (self->_isFlying && self->FlyOneFrame(arc, since)) {
        since = self->TravelTime;
        self->TravelTime += Engine::Clock::Delta();
        co_yield Engine::NextFrame;
    }
    self->StopShootRoutine();
}

bool BaseProjectile::FlyOneFrame(const Arc& arc, float since) {
    ItemGO->MeshTr().SetLocalEulerAngles(MeshRotation() + Vector3(0, 0, arc.SlopeAt(TravelTime)));
    // A way of 2 blocks gives int(2.22) + 1 = 3 pieces of about 0.67. No way at all still gives
    // one piece.
    const int strides = int(Engine::Distance(arc.At(since), arc.At(TravelTime)) / LongestStride) + 1;
    bool goesOn = true;
    for (int i = 1; i <= strides && goesOn; i++)
        goesOn = FlyTo(arc.At(Engine::Lerp(since, TravelTime, float(i) / float(strides))), arc.start);
    // Landing or a listener may have disposed of it, and then its view must not be touched.
    if (!IsInPlay()) return false;

    SetItemPosition(ViewTr().Position());
    // At height 0 or below it is disposed of without leaving a drop.
    if (ItemPosition().y > 0) return goesOn;
    Dispose();
    return false;
}

bool BaseProjectile::FlyTo(Vector3 finalPos, Vector3 start) {
    const Stride stride = MoveTo(finalPos);
    const ProcessPositionResultType verdict = ProcessPosition(stride.curVoxel, finalPos);
    // Break ends the flight with neither a landing nor its event; the kind that returns it has to
    // settle the rest.
    if (verdict == ProcessPositionResultType::Break) return false;

    // Lifted before the hit test, so the piece that crosses the limit can already hit the shooter.
    if (_excludeJustFirstBlocks && SquareDistanceTo(finalPos, start) > SqrWayOfFirstBlocks) {
        _exclude1 = _exclude2 = nullptr;
        _excludeJustFirstBlocks = false;
    }
    const Vector3 position = ViewTr().Position();
    Entity* victim = HitEntity(RoundToV3i(position));
    // HitEntity raises OnEntityHit, and a listener may have ended the flight there.
    if (!_isFlying) return false;
    // Creatures come before blocks: one that stands against the wall is hit, although the wall
    // stopped the move.
    if (victim) {
        SetItemPosition(DestinationPos = position);
        OnFlyFinished(true, victim, RoundToV3i(position));
        return false;
    }
    if (verdict == ProcessPositionResultType::ReachedDestination ||
        SquareDistanceTo(position, finalPos) > SqrShortfallOfACollision) {
        // Land reads this position as the place where the block stopped it.
        SetItemPosition(position);
        Land(stride);
        return false;
    }
    // Puts the view exactly on the arc, so that small shortfalls don't add up.
    SetItemGoPosition(finalPos);
    return true;
}

BaseProjectile::Stride BaseProjectile::MoveTo(Vector3 finalPos) {
    const Vector3 delta = finalPos - ViewTr().Position();
    LastDirection = delta.Normalised();
    const InstantFlyResult flight = _movementController->InstantFly(delta, 1, LastDirection, 0, true);

    // Of a wall the controller tells only the column.
    _constrainVoxel = flight.ConstrainPtr;
    VoxelPtr beside = _constrainVoxel;
    // Looks at the same column at the projectile's own height, and takes that cell if it is solid.
    beside.SetY(RoundToV3i(ViewTr().Position()).y);
    if (beside.HasValue() && beside.IsCollider()) _constrainVoxel = beside;

    const Vector3 lastUnconstrained = flight.LastTestPosition + Vector3::Down * 0.5f;
    return {finalPos, lastUnconstrained, VoxelPtr(Container, RoundToV3i(lastUnconstrained))};
}

Entity* BaseProjectile::HitEntity(Vector3i cell) {
    Cubora::Chunk* chunk = Container.World()->GetChunk(cell);
    // Creatures are looked for once on entering a cell, not on each piece flown within it. While
    // the chunk is missing the cell isn't remembered, so it will be tested later.
    if (!chunk || std::exchange(_previousBlockPos, cell) == cell) return nullptr;
    const Engine::Box reach(Utils::ToV3(cell), Vector3::One * 0.5f);
    auto isInTheWay = [&](const Entity& entity) {
        return !IsSpared(entity) && !entity.IsDisposed() && entity.RealBoundBox().Overlaps(reach);
    };

    // Players are checked first and take no part in piercing: one in the way stops it whatever
    // Piercing says.
    for (INetworkPlayer* player : Container.Network()->PlayerManager()->GetPlayersHere()) {
        const auto* controller = dynamic_cast<IPlayerController*>(player);
        if (controller && Container.InMultiplayerWorld() && controller->Deceased()) continue;
        if (LivingCreature* body = player->Creature(); body && isInTheWay(*body)) return body;
    }
    for (Entity* entity : chunk->Entities().Items()) {
        // Only this cell's chunk is searched. Those already pierced are skipped, so they neither
        // count twice nor raise the event again.
        if (!entity || !entity->View() || !isInTheWay(*entity) || std::ranges::count(_pierced, Pooled(entity)))
            continue;
        // With Piercing 2 the first two are noted and passed, and the third stops it; with 0 the
        // first does.
        if (std::ssize(_pierced) >= Piercing) return entity;
        _pierced.emplace_back(entity);
        OnEntityHit.Raise(*entity);
    }
    return nullptr;
}

Engine::Box BaseProjectile::BoundBox() const {
    return {Position(), {0.125f, 0.05f, 0.125f}};
}

Engine::Vector3 BaseProjectile::Position() const {
    // Moved subtracts the same offset; the two must change together or the view would drift in
    // height.
    return (ItemGO ? ViewTr().Position() : ItemPosition()) + AboveView;
}

void BaseProjectile::Moved(Vector3 pos, bool) {
    using Id = Orbweave::ItemId;
    const Vector3 from = ViewTr().Position(), to = pos - AboveView;
    const Id left = BlockIdAt(RoundToV3i(from));
    // A splash comes only on entering flowing water from something else, not on moving within it
    // or coming from the void.
    if (BlockIdAt(RoundToV3i(to)) == Id::Flowing_Water && left != Id::Flowing_Water && left != Id::Void) {
        const Vector3 splash((from.x + to.x) / 2, RoundToV3(to).y, (from.z + to.z) / 2);
        Container.ParticleManager()->ShowWaterSplash(splash);
        Container.SoundsManager()->PlayItemSplash(splash);
    }
    SetItemGoPosition(to);
}

void BaseProjectile::SetItemGoPosition(Vector3 position) {
    ViewTr().SetPosition(position);
}

// --- Landing

void BaseProjectile::Land(const Stride& stride) {
    // Too high to land, it becomes a loose item where it is.
    if (ItemPosition().y > HighestLanding) return DisposeAndDrop(ItemPosition(), Cubora::DropType::Fall);
    if (CheckIfNeedToBeDisposedWhenFinished(_constrainVoxel))
        return DisposeAndDrop(ItemPosition() - LastDirection, Cubora::DropType::Fall, -LastDirection);

    const bool reached = CheckReachedDestination(stride.curVoxel);
    const PositionKind kind = GetPossitionToUse(stride.lastUnconstrained);
    DestinationPos = kind == PositionKind::Final         ? stride.finalPos
                     : kind == PositionKind::Constrained ? ItemPosition()
                                                         : stride.lastUnconstrained;
    // When it reached nothing it is set down on the ground below. If the column holds no ground,
    // the point chosen above stands.
    if (const VoxelPtr ground = reached ? VoxelPtr() : AboveGround(stride.curVoxel); ground.HasValue())
        DestinationPos = Utils::ToV3(ground.WorldPos());
    SetItemGoPosition(DestinationPos);
    OnFlyFinished(reached, nullptr, RoundToV3i(DestinationPos));
}

// Goes down to the first solid cell, then up out of it: from 70 over ground at 64 it gives 65.
// Starting inside solid ground it only climbs. The result has no value if the search leaves the
// column.
VoxelPtr BaseProjectile::AboveGround(VoxelPtr cell) {
    while (cell.HasValue() && !cell.IsCollider()) cell.GoDown();
    while (cell.HasValue() && cell.IsCollider()) cell.GoUp();
    return cell;
}

bool BaseProjectile::CheckReachedDestination(const VoxelPtr& testPos) const {
    return testPos.LocalY() < Cubora::Chunk::SIZE_Y && testPos.BlockData().ItemId() != Orbweave::ItemId::Void;
}

bool BaseProjectile::CheckIfNeedToBeDisposedWhenFinished(const VoxelPtr& pos) const {
    return !pos.HasValue() || !pos.IsChunkRendered();
}

void BaseProjectile::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    // Listeners hear of it before the drop manager does, and may dispose of the item; overrides
    // that go on after this call have to allow for that.
    OnFlyFinish.Raise(reachDestination, entity, blockWorldPos);
    Container.DropManager()->DroppableItemPositionChanged(*this, false, true);
}

void BaseProjectile::DisposeAndDrop(Vector3 position, Cubora::DropType dropType, Vector3 direction) {
    // Ended before the copy is dropped, so the two are never in play together.
    Dispose();
    if (!CanDrop) return;
    const auto piece = Clone();
    piece->SetStackCount(1);
    const auto dropped = Container.DropManager()->Drop(position, piece, dropType, {}, false, direction);
    if (!dropped) return;
    // Carried over by hand, so the loose item obeys the same pickup rule as the shot did.
    dropped->SetCanBeAddedToInventory(CanBeAddedToInventory());
    dropped->IsFromBackpack = IsFromBackpack;
}

void BaseProjectile::RecordPose() {
    SetItemPosition(ViewTr().Position());
    SetItemRotation(ViewTr().LocalEulerAngles());
    SetItemMeshRotation(ItemGO->MeshTr().LocalEulerAngles());
}

Engine::Transform& BaseProjectile::ViewTr() const {
    // Needs a view, which Launch provides; Position checks for one before it comes here.
    return ItemGO->GetTransform();
}

ItemId BaseProjectile::BlockIdAt(Vector3i cell) const {
    return Container.World()->GetBlockData(cell).ItemId();
}

}  // namespace Vantor::Cubora
