/*
 * Moves creatures away from danger through one-point goals, to which Update runs in a straight
 * line. Play picks the first goal, or leaves that to Enter for hazards; Tick then decides when to
 * end and when the goal must be replaced. Panic ends by time, running away on reaching the exact
 * goal cell, and leaving a hazard on reaching the goal's column. Being stuck brings a new goal in
 * all three. IsStuck also updates the stuck check, so its place within a condition matters.
 */
#include "entities/ai/actions/FleeActions.h"

#include "common/Vector3Extension.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// In blocks.
constexpr float FirstDash = 5;
constexpr float StraightProbes[] = {3, 5, 10};
// Shares of the way to the circle that is searched.
constexpr float FanProbes[] = {0.55f, 1};

// Its place in Directions8xz.
int OctantOf(Engine::Vector3 direction) {
    // Expects a unit vector and counts from +z through +x: +x is 2, -z is 4, -x is 6. A diagonal
    // has about 0.71 on both axes and passes both tests, while (0.9, 0, 0.43) is still 2. A
    // vertical vector gives 0.
    const bool north = direction.z > 0.5f, south = direction.z < -0.5f;
    if (direction.x < -0.5f) return north ? 7 : south ? 5 : 6;
    if (direction.x > 0.5f) return north ? 1 : south ? 3 : 2;
    return south ? 4 : 0;
}

}  // namespace

void FleeCreatureAction::Update() {
    if (!Path.WaitingForPath()) Creature().MoveOnTarget(Path.FinalPosition(), {.needRun = true});
}

bool FleeCreatureAction::IsStuck() {
    return _stuck.Update(Creature().VoxelPosition());
}

// --- Panic

void PanicCreatureAction::Play(CreatureBrains& brain, Engine::Vector3 direction) {
    // A fish gets a goal straight below it, whatever the direction of the blow.
    if (SpawnManagerExtentions::IsFish(brain.Id())) direction = Engine::Vector3::Down;
    Path.SetOnePointPath(brain.Body(), RoundToV3i(brain.Position() + direction.Normalised() * FirstDash));
    PlayOnCreature(brain);
}

void PanicCreatureAction::Enter() {
    _stuck.Start(Creature().VoxelPosition(), MaxStuckTicks);
    _ticksToEndPanic = PanicTime;
}

CreatureAction::TickResult PanicCreatureAction::Tick() {
    // Counts before it tests: of 60 ticks the first 59 go on and the 60th ends the panic.
    if (--_ticksToEndPanic < 1) return TickResult::Break;
    if (!Path.WaitingForPath() && NeedsNewGoal()) Path.CreateNewRandomNearTarget(Creature());
    return TickResult::Yield;
}

bool PanicCreatureAction::NeedsNewGoal() {
    // The stuck check is updated only on the ground and outside the goal's column, because the
    // earlier tests cut the evaluation short.
    return !IsInMidAir() && (IsFinalColumn(Creature().VoxelPosition()) || IsStuck());
}

// --- Running away

void RunAwayCreatureAction::Play(CreatureBrains& brain, Engine::Vector3 direction, float safetyDistance) {
    Vector3i target = RoundToV3i(brain.Position() + direction.Normalised() * safetyDistance);
    // The goal goes one cell above the column's height, to 65 for a height of 64. Without a chunk
    // there it keeps the height of the straight line.
    if (const BlockDataPosition cell = brain.Container->World()->GetBlockDataPosition(target, false); cell.Chunk)
        target.y = cell.Chunk->GetHeight(cell.InChunkPos.x, cell.InChunkPos.z) + 1;
    Path.SetOnePointPath(brain.Body(), target);
    PlayOnCreature(brain);
}

void RunAwayCreatureAction::Enter() {
    _stuck.Start(Creature().VoxelPosition(), 0);
}

CreatureAction::TickResult RunAwayCreatureAction::Tick() {
    const Vector3i cell = Creature().VoxelPosition();
    if (cell == Path.FinalPosition()) return TickResult::Break;
    // Below a roof or a crown it would run to and fro under its goal for ever.
    const bool missesHeight = IsFinalColumn(cell) && !IsInMidAir();
    // IsStuck stands before missesHeight so that it is updated even in the goal's column. The
    // random cell replaces the goal, and reaching it ends the action, however far the creature has
    // come.
    if (!Path.WaitingForPath() && (IsStuck() || missesHeight)) Path.CreateNewRandomNearTarget(Creature());
    return TickResult::Yield;
}

// --- Hazards

void GoFromHazardCreatureAction::Play(CreatureBrains& brain, Cubora::HazardKind kind) {
    // Set before the action starts, because Enter searches by this kind.
    _hazardKind = kind;
    PlayOnCreature(brain);
}

void GoFromHazardCreatureAction::Enter() {
    Path.SetOnePointPath(Creature(), FindSuitableHazardExitPoint());
}

CreatureAction::TickResult GoFromHazardCreatureAction::Tick() {
    if (Path.WaitingForPath() || IsInMidAir()) return TickResult::Yield;
    // Searches again from the present position; the column test below then uses the new goal.
    if (IsStuck()) Enter();
    return IsFinalColumn(Creature().VoxelPosition()) ? TickResult::Break : TickResult::Yield;
}

// Fish look down, flyers up, and walkers back to where they came from; then all of them ever further to both sides.
Vector3i GoFromHazardCreatureAction::FindSuitableHazardExitPoint() const {
    using Engine::Vector3;
    const LivingCreature& creature = Creature();
    const bool isFish = SpawnManagerExtentions::IsFish(creature.Id()), soars = Brains().CanSoar();
    Vector3 origin = creature.Position();
    origin.y = float(creature.MovementController().FeetPtr().LocalY());
    const Vector3 ahead = isFish ? Vector3::Down : soars ? Vector3::Up : creature.Forward().Normalised();
    const Vector3 look = soars ? ahead : -ahead;

    for (float distance : StraightProbes)
        if (const Vector3i cell = RoundToV3i(origin + look * distance); IsSuitable(cell)) return cell;
    const int octants = int(Vector3i::Directions8xzCircle10.size());
    // With eight directions and a look at 2, the pairs are 3 and 1, 4 and 0, 5 and 7, then 6
    // twice. On each the nearer point is tried first, and the first suitable cell wins.
    for (int turn = 1; turn <= octants / 2; turn++) {
        for (int side : {turn, octants - turn}) {
            const Vector3 way = Utils::ToV3(Vector3i::Directions8xzCircle10[size_t((OctantOf(look) + side) % octants)]);
            for (float share : FanProbes)
                if (const Vector3i cell = RoundToV3i(origin + way * share); IsSuitable(cell)) return cell;
        }
    }
    // Nothing suitable was found. A walker now runs forward, opposite to where it looked, and a
    // fish goes one block down.
    return RoundToV3i(origin + ahead * (isFish ? 1 : FirstDash));
}

bool GoFromHazardCreatureAction::IsSuitable(Vector3i cell) const {
    const ItemId block = Brains().Container->World()->GetBlockData(cell).ItemId();
    // Cactus and fire are both avoided, whichever of them did the harm. Suffocating is the
    // strictest case, as it accepts just the native block, while each liquid rules out only
    // itself.
    switch (_hazardKind) {
        case Cubora::HazardKind::Lava: return block != ItemId::Flowing_Lava;
        case Cubora::HazardKind::Water: return block != ItemId::Flowing_Water;
        case Cubora::HazardKind::Suffocating: return block == Brains().NativeBlock();
        default: return block != ItemId::Cactus && block != ItemId::Fire;
    }
}

std::string GoFromHazardCreatureAction::ToString() const {
    // Indexed by the value of HazardKind, so the order here has to match that enum.
    constexpr const char* Names[] = {"Cactus", "Fire", "Lava", "Water", "Suffocating"};
    return CreatureAction::ToString() + " - " + Names[size_t(_hazardKind)];
}

}  // namespace Vantor::Cubora
