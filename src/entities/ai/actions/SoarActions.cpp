/*
 * Moves birds, eagles and fish with the idle and move states of RoamCreatureAction, replacing the
 * choice of target and the test for arrival. Flyers go hop by hop: NextHop turns the present
 * heading by a fixed angle, FlyTo lifts the result to an open cell, and MoveTick asks for the next
 * hop when this one ends. The eagle also keeps a centre, a radius and a height, and gives them up
 * when blocks near the centre change, which a subscriber reports through atomics. Ticks look for
 * water or lava before the ordinary roaming goes on.
 */
#include "entities/ai/actions/SoarActions.h"

#include <algorithm>

#include "common/Vector3Extension.h"
#include "entities/IVehicle.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/paths/Pathfinder.h"
#include "entities/catalogue/animals/Birds.h"
#include "entities/movement/MovementController.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// WidestTurn is in degrees; NearHopEndSqr is a squared distance, so it stands for 4 blocks.
constexpr float SlowTurn = 0.075f, WidestTurn = 15, NearHopEndSqr = 16;
constexpr int HighestFlight = 125, SharpestBirdTurn = 15;
constexpr float LavaLeap = 5;

// Bounds of draws; the upper one is left out.
struct DrawRange {
    int min, max;
    int Draw() const { return RandomManager::Next(min, max); }
};
// BirdAltitude, for one, yields 3 to 7. EagleRadius must not go below 2, because Randomize takes
// the arcsine of 3 / (2 * radius), which has to stay within 1.
constexpr DrawRange BirdAltitude{3, 8}, BirdRise{3, 6}, EagleRadius{8, 16}, EagleAltitude{8, 24},
    HopsAboutOneCenter{100, 200}, FishRest{2, 15};

ItemId BlockAt(const VoxelPtr& cell) {
    return cell.BlockData().ItemId();
}

bool SitsInBoat(const LivingCreature& creature) {
    return creature.Vehicle() && creature.Vehicle()->Entity().Id() == EntityId::Boat;
}

// Climbs from the given cell until nothing collides. A start at 130 is first lowered to 125, the
// ceiling. Empty when the chunk isn't stable or the column is blocked up to the ceiling, so
// callers need another target ready.
std::optional<Vector3i> FirstOpenCell(IServiceLocator& container, Vector3i from) {
    from.y = std::min(from.y, HighestFlight);
    VoxelPtr cell(container, from);
    if (!IsStable(cell.Chunk())) return {};
    while (cell.IsCollider() && cell.LocalY() < HighestFlight) cell.GoUp();
    return cell.IsCollider() ? std::nullopt : std::optional(cell.WorldPos());
}

void LeapOutOfLava(LivingCreature& creature, CreatureActionPathBlock& path) {
    if (!creature.InLava() && BlockAt(creature.MovementController().FeetPtr().GetDown()) != ItemId::Flowing_Lava)
        return;
    // Five blocks ahead and five up: from (10, 60, 10), facing (0, 0, 1), the path leads to (10,
    // 65, 15). It replaces whatever path the creature had.
    const Engine::Vector3 leap = (creature.Forward() + Engine::Vector3::Up) * LavaLeap;
    path.SetOnePointPath(creature, RoundToV3i(creature.Position() + leap));
}

}  // namespace

void RoamAloftCreatureAction::MoveUpdate() {
    if (!Path.WaitingForPath()) Creature().MoveOnTarget(Path.FinalPosition(), {.rotationLerp = SlowTurn});
}

bool RoamAloftCreatureAction::IsPathEndReached() const {
    const float sqrDistance = Vector3i::SqrDistance(Creature().VoxelPosition(), Path.FinalPosition());
    // Both positions are whole cells, so less than 1 means the same cell. More than 4 blocks away
    // the hop goes on, whatever the heading.
    if (sqrDistance < 1 || sqrDistance > NearHopEndSqr) return sqrDistance < 1;
    const auto away = Engine::Quat::LookRotation(Creature().Position() - Utils::ToV3(Path.FinalPosition()));
    return Engine::Angle(Creature().Rotation(), away) > WidestTurn;
}

// The angle is added to the present heading, so the same turn on hop after hop bends the way into
// a circle.
Vector3i RoamAloftCreatureAction::NextHop(float turn) const {
    const Engine::Vector3 way = Engine::Quat::Euler(0, turn, 0) * Creature().Forward() * Step;
    return RoundToV3i(Utils::ToV3(Creature().VoxelPosition()) + way);
}

void RoamAloftCreatureAction::FlyTo(std::optional<Vector3i> target) {
    if (target) target = FirstOpenCell(*Brains().Container, *target);
    if (!target) return Path.CreateNewRandomNearTarget(Creature());
    // Hops don't lead downwards: a target at 10 for a creature at 14 becomes 14.
    target->y = std::max(target->y, Creature().VoxelPosition().y);
    Path.SetOnePointPath(Creature(), *target);
}

// --- Birds

Bird& RoamBirdCreatureAction::TheBird() const {
    return dynamic_cast<Bird&>(Brains());
}

CreatureAction::TickResult RoamBirdCreatureAction::Tick() {
    const LivingCreature& body = Creature();
    const ItemId feet = BlockAt(body.MovementController().FeetPtr());
    // A bird in a boat isn't taken for wet, but lava counts in a boat too.
    const bool isWet = !SitsInBoat(body) && (feet == ItemId::Flowing_Water || body.InWater());
    if (!isWet && feet != ItemId::Flowing_Lava && !body.InLava()) return RoamCreatureAction::Tick();
    // Energy comes first, because Play asks CanFlying before it adds height to the target.
    TheBird().SetMaxEnergy();
    Get<RunAwayBirdCreatureAction>().Play(TheBird(), Engine::Vector3::Up - body.Forward());
    return TickResult::Yield;
}

// Flies when there is no cell below the feet or when the bird is able to. A tired one walks to a
// place near dry ground, and takes off all the same if its chunk has none.
void RoamBirdCreatureAction::StartMove() {
    _state = State::Move;
    LivingCreature& body = Creature();
    const VoxelPtr feet = body.MovementController().FeetPtr();
    if (!feet.GetDown().HasValue()) return FindEndPointAndFly(true);
    if (TheBird().CanFlying()) return FindEndPointAndFly(false);
    Vector3i dry;
    if (!feet.Chunk()->FindPositionWithoutWater(feet.WorldPos(), dry))
        return FindEndPointAndFly(!_hopStuck.Update(body.VoxelPosition()));
    Path.SetOnePointPath(body, Pathfinding::Pathfinder::GetRandomNearTarget(dry, *body.Container->World(), body));
}

void RoamBirdCreatureAction::FindEndPointAndFly(bool forward) {
    Brains().EnableFly(true);
    // Drawn from -15 to 15 and then kept, as only a zero is drawn again; so the bird stays on one
    // circle. At 15 degrees a hop it closes after 24 hops.
    if (_flyRotationY == 0 && !forward)
        _flyRotationY = float(RandomManager::Next(-SharpestBirdTurn, SharpestBirdTurn + 1));
    Vector3i target = NextHop(_flyRotationY);
    const BlockDataPosition cell = Brains().Container->World()->GetBlockDataPosition(target, false);
    if (!cell.Chunk) return FlyTo({});
    // Height is measured from the ground under the target: ground at 64 and a draw of 5 give 69.
    target.y = cell.Chunk->GetHeight(cell.InChunkPos.x, cell.InChunkPos.z) + BirdAltitude.Draw();
    FlyTo(target);
}

// The stuck check stands first so that it counts on each tick with a path. The next hop follows
// without a rest, since StartIdle isn't called here.
void RoamBirdCreatureAction::MoveTick() {
    if (Path.WaitingForPath() || !(_hopStuck.Update(Creature().VoxelPosition()) || IsPathEndReached())) return;
    // Has to come before StartMove, which turns flight on again if the next hop is flown. After a
    // landing a walked hop thus starts with flight off.
    if (BlockAt(Creature().MovementController().FeetPtr().GetDown()) != ItemId::Air) Brains().EnableFly(false);
    StartMove();
}

// The direction may have any length, since only its normalised form counts. Without a loaded chunk
// or an open cell the plain point 8 blocks away is used, and flight stays on.
void RunAwayBirdCreatureAction::Play(Bird& bird, Engine::Vector3 direction) {
    Vector3i target = RoundToV3i(bird.Position() + direction.Normalised() * SafetyDistance);
    bird.EnableFly(true);
    if (bird.Container->World()->GetChunk(target)) {
        if (bird.CanFlying()) target.y += BirdRise.Draw();
        if (const auto open = FirstOpenCell(*bird.Container, target)) {
            target = *open;
            bird.EnableFly(bird.CanFlying());
        }
    }
    Path.SetOnePointPath(bird.Body(), target);
    PlayOnCreature(bird);
}

void RunAwayBirdCreatureAction::Enter() {
    _stuck.Start(Creature().VoxelPosition(), MaxStuckTicks);
}

CreatureAction::TickResult RunAwayBirdCreatureAction::Tick() {
    // Play may have left flight off for a bird that can't fly for long, so it is turned on here.
    Brains().EnableFly(true);
    return Creature().VoxelPosition() == Path.FinalPosition() || IsStuck() ? TickResult::Break : TickResult::Yield;
}

// --- Eagles

// Hears on workers of blocks that change below the circle. It lives as long as its action.
struct RoamEagleCreatureAction::Watch : Engine::Subscriber {
    // The chunk is only compared by address and never read, so this needs no access to its blocks.
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>&, const std::vector<BlockData>&,
                        const std::vector<BlockData>&) {
        if (std::find(neighbors.begin(), neighbors.end(), chunk) != neighbors.end()) needUpdate = true;
    }
    using Subscriber::DropSubscriptions;

    // SetCenter writes these on the action's side while workers compare them, hence the atomic
    // pointers.
    std::array<std::atomic<Chunk*>, std::tuple_size_v<Chunks>> neighbors{};
    std::atomic<bool> needUpdate = false;
};

void RoamEagleCreatureAction::Play(CreatureBrains& brain) {
    // Must come first: SetCenter reads the creature and writes to the watch that Enter makes.
    PlayOnCreature(brain);
    brain.EnableFly(true);
    _dexter = RandomManager::Next(2) == 1;
    SetCenter();
    Path.SetOnePointPath(brain.Body(), _center);
}

void RoamEagleCreatureAction::Enter() {
    if (!_watch) _watch = std::make_shared<Watch>();
    // The event gets a bare pointer; _watch owns the object and Reset drops the subscription.
    Brains().Container->World()->BlockChanged.Subscribe(_watch.get(), &Watch::OnBlockChanged);
}

void RoamEagleCreatureAction::Reset() {
    RoamCreatureAction::Reset();
    if (_watch) _watch->DropSubscriptions();
    _lastCenterChange = _timeToChange = 0;
}

CreatureAction::TickResult RoamEagleCreatureAction::Tick() {
    LivingCreature& body = Creature();
    // Only an eagle with its head under, with no air in the cell above it, gives up roaming; in
    // shallow water it flies on.
    if (!SitsInBoat(body) && body.InWater() && BlockAt(body.MovementController().HeadPtr().GetUp()) != ItemId::Air) {
        CreatureActions::PlayGoFromHazard(Brains(), HazardKind::Water);
        return TickResult::Yield;
    }
    LeapOutOfLava(body, Path);
    RoamCreatureAction::Tick();
    Brains().EnableFly(true);
    return TickResult::Yield;
}

void RoamEagleCreatureAction::StartMove() {
    // The old state must be read as it is overwritten. If SetCenter finds no good place it sets
    // Idle again, so the next idle tick comes back here and tries another centre; the hop below is
    // flown either way.
    const bool wasIdle = std::exchange(_state, State::Move) == State::Idle;
    // The tests stop at the first that holds, so a hop counts towards the centre's time only when
    // nothing else has moved the centre.
    if (wasIdle || !IsStable(Brains().Container->World()->GetChunk(_center)) || _watch->needUpdate.exchange(false) ||
        DoesntChangeCenterToLong())
        SetCenter();
    FlyTo(NextOnCircle());
}

void RoamEagleCreatureAction::MoveTick() {
    if (Path.WaitingForPath()) return;
    if (IsPathEndReached()) return StartMove();
    if (!UpdateStuckState()) return;
    IWorld& world = *Brains().Container->World();
    // With the centre's chunk gone, a count of 0 gives a wait of one tick, after which StartMove
    // sees the idle state and picks a new centre. Otherwise a random place nearby frees the eagle,
    // and the circle goes on from there.
    if (!world.GetChunk(_center)) return StartIdle(0);
    LivingCreature& body = Creature();
    Path.SetOnePointPath(body, Pathfinding::Pathfinder::GetRandomNearTarget(body.VoxelPosition(), world, body));
}

// With 150 drawn, 149 calls return false and the next one true. After Reset both numbers are 0, so
// the first call returns true and draws.
bool RoamEagleCreatureAction::DoesntChangeCenterToLong() {
    if (++_lastCenterChange < _timeToChange) return false;
    _lastCenterChange = 0;
    _timeToChange = HopsAboutOneCenter.Draw();
    return true;
}

// A hop further, and one block nearer to the circle's height and line.
Vector3i RoamEagleCreatureAction::NextOnCircle() const {
    auto sign = [](int value) { return (value > 0) - (value < 0); };
    Vector3i target = NextHop(_turn);
    target.y += sign(_center.y - target.y);
    const Vector3i way(_center.x - target.x, _center.z - target.z);
    const Vector3i inwards = std::abs(way.z) < std::abs(way.x) ? Vector3i(sign(way.x), 0) : Vector3i(0, sign(way.z));
    // The line is a band one block wide on either side: with radius 10, a squared distance over
    // 121 shifts the target inwards, one under 81 outwards, and anything between leaves it. The
    // shift is along the longer axis only.
    if (way.sqrMagnitude() > (_radius + 1) * (_radius + 1)) return target + inwards;
    return way.sqrMagnitude() < (_radius - 1) * (_radius - 1) ? target - inwards : target;
}

RoamEagleCreatureAction::Chunks RoamEagleCreatureAction::ChunksAround(Vector3i cell) const {
    // The cell's own chunk comes first. The list must have as many entries as Chunks, since
    // transform checks no bounds.
    constexpr Vector3i Sides[] = {Vector3i::Zero,      Vector3i::Left,         Vector3i::ForwardLeft,
                                  Vector3i::Forward,   Vector3i::ForwardRight, Vector3i::Right,
                                  Vector3i::BackRight, Vector3i::Back,         Vector3i::BackLeft};
    Chunks chunks{};
    IWorld& world = *Brains().Container->World();
    std::ranges::transform(Sides, chunks.begin(),
                           [&](Vector3i side) { return world.GetChunk(cell + side * Chunk::SIZE_X); });
    return chunks;
}

void RoamEagleCreatureAction::Randomize() {
    _radius = EagleRadius.Draw();
    // The angle whose chord on the circle is one hop long: radius 8 gives 2 * asin(3 / 16), about
    // 21.6 degrees, and radius 15 about 11.5. The sign sets the sense of the circle.
    _turn = (_dexter ? 2.0f : -2.0f) * std::asin(Step / float(2 * _radius)) * Engine::RadiansToDegrees;
    _height = EagleAltitude.Draw();
}

// It flies only over nine stable chunks.
void RoamEagleCreatureAction::SetCenter() {
    // Goes first, because Shift and the centre's height use _height.
    Randomize();
    _center = Creature().VoxelPosition();
    // Stays so unless all nine chunks prove stable below; StartMove takes it as the order to
    // choose again.
    _state = State::Idle;
    const Chunk* chunk = Shift(ChunksAround(_center));
    if (!chunk) return;
    // A random column of the chunk, above its highest point: a top at 70 and a height of 10 give
    // 80.
    _center = Vector3i(RandomManager::Next(Chunk::SIZE_X), chunk->GetMaxHeight() + _height,
                       RandomManager::Next(Chunk::SIZE_Z)) +
              chunk->WorldPos().Pos;
    const Chunks chunks = ChunksAround(_center);
    std::ranges::copy(chunks, _watch->neighbors.begin());
    if (std::ranges::all_of(chunks, [](const Chunk* near) { return IsStable(near); })) _state = State::Move;
}

// One whose top is not far from the eagle's height, or else the nearest; null when none is stable.
Chunk* RoamEagleCreatureAction::Shift(const Chunks& chunks) const {
    auto gap = [&](const Chunk* chunk) { return std::abs(chunk->GetMaxHeight() - Creature().VoxelPosition().y); };
    Chunks candidates{};
    int count = 0;
    Chunk* nearest = nullptr;
    for (Chunk* chunk : chunks) {
        // IsStable has to turn down missing chunks too, as gap reads the chunk.
        if (!IsStable(chunk)) continue;
        // For an eagle at 80 with a _height of 10, tops from 70 to 90 qualify, and one of them is
        // drawn.
        if (gap(chunk) <= _height) candidates[size_t(count++)] = chunk;
        if (!nearest || gap(chunk) <= gap(nearest)) nearest = chunk;
    }
    return count > 0 ? candidates[size_t(RandomManager::Next(count))] : nearest;
}

// --- Fish

void RoamFishCreatureAction::Play(CreatureBrains& brain) {
    PlayOnCreature(brain);
    // Skips the idle tick when the fish's chunk is there; otherwise the state is left as it is.
    if (brain.Container->World()->GetChunk(brain.VoxelPosition())) StartMove();
}

CreatureAction::TickResult RoamFishCreatureAction::Tick() {
    LeapOutOfLava(Creature(), Path);
    return RoamCreatureAction::Tick();
}

void RoamFishCreatureAction::MoveTick() {
    if (Path.WaitingForPath()) return;
    // Arrivals count as in the base, so two short pauses come before each drawn rest, here 2 to 14
    // ticks. A stuck fish turns idle without a new wait and without a count.
    if (SquareDistanceTo(Creature().Position(), Utils::ToV3(Path.FinalPosition())) < 1)
        StartIdle(_movesCount + 1);
    else if (UpdateStuckState())
        _state = State::Idle;
}

// Outside flowing water the fish isn't steered, but its ticks go on, so the stuck check can still
// give up the target.
void RoamFishCreatureAction::MoveUpdate() {
    if (BlockAt(Creature().MovementController().FeetPtr()) == ItemId::Flowing_Water) RoamCreatureAction::MoveUpdate();
}

int RoamFishCreatureAction::GenerateIdleWaitTicks() const {
    return FishRest.Draw();
}

}  // namespace Vantor::Cubora
