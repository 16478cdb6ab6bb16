// The controller's way through the blocks, in substeps so short that no cell is skipped.
#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/LivingCreature.h"
#include "entities/movement/Constraints.h"
#include "entities/movement/MovementController.h"
#include "frame/DebugVantor.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

// Each is the base allowance that a substep's own rise or fall is subtracted from before the
// ground is probed. AutoJumpStepUp clears a full block, SlabStepUp only half of one, and AirStepUp
// next to nothing.
constexpr float AutoJumpStepUp = 1.252f, SlabStepUp = 0.51f, ShoreStepUp = 1.65f, AirStepUp = 0.05f;
constexpr int HighestStepUpHead = 126;
constexpr float SoaringSubstep = 0.15f, LongestSubstep = 0.48f, ShortestSubstep = 0.01f;
// A sneaking player's circle is twice as wide, as far as it still passes an open door.
constexpr float MaxSneakRadius = 0.4f;
// Circles are cast a little wider than they are, so that one that leans on a wall touches it in every substep.
constexpr float CastMargin = ColumnProbe::Clearance * 0.8f;
// Starts the fall of who stands over an edge, and of who hits a ceiling.
constexpr float Nudge = 0.001f;
constexpr float SlowestBounce = 0.5f;
constexpr float LongestWay = 1000;

// None for a way that is no number or absurdly long.
int SubstepsOf(Vector3 way, float length) {
    // The comparison is negated on purpose: a NaN length fails every comparison, so it ends here
    // too instead of reaching the cast to int.
    if (!(way.SqrLength() < LongestWay * LongestWay)) return 0;
    const Vector3 size = Utils::Abs(way);
    // The longest axis decides, and the added one rounds up. A way of 1 along x with a length of
    // 0.4 gives 2.5, cut to 2, plus 1: three substeps of 0.33. The clamp also keeps a zero length
    // from dividing.
    return int(std::max({size.x, size.y, size.z}) / std::clamp(length, ShortestSubstep, LongestSubstep)) + 1;
}

bool ChangesCell(Vector3 from, Vector3 to) {
    return Utils::ToV3i(from) != Utils::ToV3i(to);
}

// Zero counts as positive, so a way straight along -z picks BackRight and no way at all picks
// ForwardRight.
Dir9 CornerTowards(Vector3 way) {
    if (way.x < 0) return way.z < 0 ? Dir9::BackLeft : Dir9::ForwardLeft;
    return way.z < 0 ? Dir9::BackRight : Dir9::ForwardRight;
}

// Brains that want to hear of moves pass them on.
IMovable* ListenerOf(IMovable* carrier, ICreatureController* brains) {
    // The cast of a null pointer gives null, so a carrier without brains hears of its own moves.
    auto* listener = dynamic_cast<IMovable*>(brains);
    return listener ? listener : carrier;
}

}  // namespace

void MovementController::Move(const MovementUpdateData& moveData, std::optional<Vector3> move, bool needConfirm) {
    if (!_movableThing) return;
    // The outer max keeps a wide player from shrinking: a default of 0.3 sneaks with 0.4, while a
    // default of 0.5 stays 0.5.
    if (IsPlayer())
        _radius =
            IsSneaking() ? std::max(_radiusDefault, std::min(2 * _radiusDefault, MaxSneakRadius)) : _radiusDefault;
    // The copy has to be taken before the new frame is written to _now, or a refused move couldn't
    // be undone completely. Fat carriers never wait; MoveFat reports at once.
    _beforeWaitingMove = needConfirm && !_isFat ? std::optional(_now) : std::nullopt;
    _now.frame = moveData;
    // Starts at the present position, so a step that is given up halfway leaves an arrival that
    // goes nowhere. It also clears the last fall speed.
    _arrival = {.NewPos = moveData.Position};
    if (_isFat)
        MoveFat(move);
    else
        MoveSingle(move);
}

// --- Round carriers

void MovementController::MoveSingle(std::optional<Vector3> move) {
    const MovementUpdateData& frame = _now.frame;
    // The circle leads the body: it sits in front, and behind when the input is backward.
    const Vector3 offset = frame.Forward * (frame.Input.y < 0 ? -_mainCircleOffset : _mainCircleOffset);
    Vector3 centre = frame.Position + offset;
    // PlanMove needs a ground and a state, so a controller that has none yet probes the spot where
    // it stands first.
    if (!_now.ground.HasValue()) {
        if (!CastAndConstrain(centre)) return;
        CheckState(centre.y);
    }

    Vector3 way = PlanMove(centre, move);
    if (_mainCircleOffset > 0) {
        // A long body that turns swings its circle round.
        const Vector3 turn = Utils::Abs(frame.Forward - _now.lastForward);
        if (std::max(turn.x, turn.z) > Nudge) {
            // The sweep begins where the circle was under the old facing and still ends at the
            // same goal. With an offset of 0.5 and a turn from +z to +x, the way gains (0.5, 0,
            // -0.5), so the turn itself can be stopped by walls.
            const Vector3 start = frame.Position + _now.lastForward * _mainCircleOffset;
            way += centre - start;
            centre = start;
        }
        _now.lastForward = frame.Forward;
    }
    if (way == Vector3::Zero) return StandStill();
    // Nothing is reported in this case, and _arrival keeps the position of the frame.
    if (!Sweep(centre, way, offset)) return;

    _arrival.NewPos = centre - offset;
    MeasureVelocity(_arrival.NewPos);
    // A move that waits is announced only when ConfirmMove is called from outside.
    if (!_beforeWaitingMove) ConfirmMove(true);
}

// False when it leads out of the loaded world.
bool MovementController::Sweep(Vector3& centre, Vector3 way, Vector3 offset) {
    const bool soars = Brains() && Brains()->CanSoar();
    // A radius of 0.4 gives substeps of at most 0.2, and of about 0.067 while sneaking.
    const int substeps = SubstepsOf(way, soars ? SoaringSubstep : _radius / (IsSneaking() ? 6 : 2));
    const float stepUp = _now.head.LocalY() >= HighestStepUpHead ? AirStepUp : StepUpHeight();
    // The max only prevents a division by zero; a refused way has no substeps and the loop is
    // skipped.
    Vector3 substep = way / float(std::max(substeps, 1));
    for (int i = 0; i < substeps; i++) {
        centre += substep;
        // Has to be read before the cast, which may move the centre; MeetGround compares this
        // height with the ground that was found.
        const float wantedHeight = centre.y;
        // Makes up for the height the substep itself gains or loses: falling by 0.1 turns an
        // allowance of 0.05 into 0.15. It is set anew each time, before the cast, because Probe()
        // reads it and MeetGround may have zeroed substep.y.
        _maxStepUp = stepUp - substep.y;
        const auto result = CastAndConstrain(centre);
        if (!result) return false;
        if (_mainCircleOffset > 0 && _now.frame.Input.x != 0 && !SweepRear(centre, offset)) return false;
        CheckState(centre.y);
        // Skipping MeetGround keeps the body on the ground instead of letting it start to fall.
        if (wantedHeight > result->HighestGround && RestsOnGroundBelowMiddle(centre, offset, wantedHeight)) continue;
        MeetGround(wantedHeight, result->HighestGround, substep);
    }
    return true;
}

// A long body that moves sideways has a second circle at its rear.
bool MovementController::SweepRear(Vector3& centre, Vector3 offset) {
    // The centre is one offset ahead of the body's position, so two offsets back lies the mirrored
    // circle. Whatever pushes the rear is carried over to the front, while _now.ground stays that
    // of the front circle.
    Vector3 rear = centre - offset * 2;
    VoxelsQuad quad = Cast(rear);
    if (!IsFilled(quad.Main.Chunk())) return false;
    Apply(ConstrainCircle(Probe(), quad, rear));
    centre = rear + offset * 2;
    return true;
}

// A long body doesn't fall while only its front is over an edge.
bool MovementController::RestsOnGroundBelowMiddle(Vector3& centre, Vector3 offset, float wantedHeight) const {
    if (_mainCircleOffset <= 0) return false;
    const Vector3 middle = centre - offset;
    const VoxelsQuad quad = Cast(middle);
    float ground = 0;
    for (const VoxelPtr& cell : {quad.Main, quad.Horizontal, quad.Vertical, quad.Diagonal})
        if (cell.HasValue()) ground = std::max(ground, Probe().TopOf(cell, middle).value_or(0));
    // The highest top under the middle circle counts, and empty cells count as 0. The centre
    // changes only when the body does rest there.
    if (wantedHeight > ground) return false;
    centre.y = ground;
    return true;
}

Vector3 MovementController::CorrectYForCircleCast(Vector3 pos) {
    // Picks the layer under the feet: both 64.0 and 64.9 give 63. Heights below 2 give Nudge,
    // which stays inside the bottom layer instead of leaving the world.
    const float below = std::floor(pos.y - 1);
    return {pos.x, below < 1 ? Nudge : below, pos.z};
}

VoxelsQuad MovementController::Cast(Vector3 centre) const {
    return VoxelCaster::CirclecastSmall(CorrectYForCircleCast(centre), _radius + CastMargin, *_container);
}

// Nothing over a column that is missing, or still empty: nobody falls through ground that comes late.
std::optional<ConstrainResult> MovementController::CastAndConstrain(Vector3& centre) {
    VoxelsQuad quad = Cast(centre);
    // Checked before anything is written to _now, so the last known ground survives.
    if (!IsFilled(quad.Main.Chunk())) return {};
    const ConstrainResult result = ConstrainCircle(Probe(), quad, centre);
    Apply(result);
    _now.ground = result.GroundPtr;
    _now.main = quad.Main;
    _now.direction = quad.QuadDir;
    return result;
}

// --- Fat carriers

void MovementController::MoveFat(std::optional<Vector3> move) {
    const Vector3 start = _now.frame.Position, way = PlanMove(start, move);
    if (way == Vector3::Zero) return StandStill();

    const float reach = IsSneaking() ? _radius / 3 : _radius, stepUp = StepUpHeight();
    const int substeps = SubstepsOf(way, reach);
    const Dir9 direction = CornerTowards(way);
    // Only the corner that leads is swept. The point travels with this shift added, and it is
    // taken off again for the middle cell and for the arrival.
    const Vector3 toCorner = Utils::ToV3(StepOf(direction), 0) * reach;
    auto cellBelow = [&](Vector3 point) { return VoxelPtr(*_container, Utils::ToV3i(CorrectYForCircleCast(point))); };

    Vector3 point = start + toCorner, substep = way / float(std::max(substeps, 1));
    for (int i = 0; i < substeps; i++) {
        const Vector3 before = point;
        point += substep;
        const float wantedHeight = point.y;
        _maxStepUp = stepUp - substep.y;
        const LeadingCorner corner{cellBelow(point), cellBelow(point - toCorner), direction, substep.y > 0, before};
        // Gives up the whole move, not just the rest: _arrival still holds the start, and nobody
        // is told.
        if (!IsFilled(corner.cell.Chunk()) || !IsFilled(corner.middle.Chunk())) return;
        const ConstrainResult result = ConstrainSquare(Probe(), corner, point);
        Apply(result);
        _now.ground = result.GroundPtr;
        // The middle cell was taken one layer below the point, so the one above it is where the
        // feet are.
        _now.main = corner.middle.GetUp();
        _now.direction = direction;
        CheckState(point.y);
        MeetGround(wantedHeight, result.HighestGround, substep);
    }

    _arrival.NewPos = point - toCorner;
    MeasureVelocity(_arrival.NewPos);
    ListenerOf(_movableThing, Brains())->Moved(_arrival.NewPos, ChangesCell(start, _arrival.NewPos));
    Bounce();
}

// --- Both

Vector3 MovementController::PlanMove(Vector3 centre, std::optional<Vector3> move) {
    CheckSurfaceState();
    Vector3 way = move ? *move : GetDesiredMove(centre);
    if (State() == StateKind::Soar) {
        // Whoever stops soaring then begins to fall from rest.
        _now.fallSpeed = 0;
    } else if (State() == StateKind::Jump || State() == StateKind::Falling) {
        Fall(way);
    } else if (State() == StateKind::OnGround) {
        // Feet at 10.0 with a stored ground cell at 10 stand on top of cell 9, so the ground moves
        // down one cell before its height is asked for.
        if (centre.y <= float(_now.ground.LocalY())) _now.ground.GoDown();
        // The tiny drop makes the way non-zero, so that even somebody without input is swept and
        // MeetGround can start the fall.
        if (!_now.ground.HasValue() || centre.y > Probe().FindGroundHeight(_now.ground, centre)) way.y -= Nudge;
    }
    return way;
}

void MovementController::StandStill() {
    const Vector3 position = _movableThing->Position();
    MeasureVelocity(position);
    CheckState(position.y);
    // Reported at once, even if the caller asked for a move to confirm.
    _movableThing->Moved(position, false);
}

void MovementController::MeasureVelocity(Vector3 position) {
    // Without elapsed time the old velocity stays, and nothing is divided by zero.
    if (const float seconds = Engine::Clock::Delta(); seconds > 0)
        _now.velocity = (position - _now.frame.Position) / seconds;
}

float MovementController::StepUpHeight() const {
    switch (State()) {
        case StateKind::Jump:
        case StateKind::Falling: return AirStepUp;
        case StateKind::Swimming:
            return Kind() == EntityId::Boat || Kind() == EntityId::IronGolem ? AirStepUp : ShoreStepUp;
        // Walking backward or sneaking switches the automatic jump off, leaving steps of half a
        // block.
        default: return _autoJumpEnabled && _now.frame.Input.y >= 0 && !IsSneaking() ? AutoJumpStepUp : SlabStepUp;
    }
}

ColumnProbe MovementController::Probe() const {
    // Built afresh on each call, so it sees the current state, radius and _maxStepUp. The start
    // height is that of the frame, not of the substep.
    return {_collisionsData,
            {.radius = _radius,
             .height = _agentHeight,
             .maxStepUp = _maxStepUp,
             .startHeight = _now.frame.Position.y,
             .keepsToEdges = IsSneaking() && State() == StateKind::OnGround}};
}

void MovementController::Apply(const ConstrainResult& result) {
    // Fall speed is positive downward, so a negative one means rising. A ceiling ends the rise;
    // somebody already falling keeps his speed.
    if (result.HitCeiling && _now.fallSpeed < 0) _now.fallSpeed = Nudge;
    if (result.HitWall && IsPlayer()) EnableRunning(false);
}

// Leaves the ground, or lands and ends the vertical part of the way.
void MovementController::MeetGround(float wantedHeight, float ground, Vector3& substep) {
    const StateKind before = State();
    if (wantedHeight > ground) {
        // Only two cases go on to fall: leaving the ground, and a jump that no longer rises.
        // Swimming, soaring and falling stay as they are.
        if (before != StateKind::OnGround && (before != StateKind::Jump || substep.y > 0)) return;
        _now.state = StateKind::Falling;
        RaiseGroundedChanged();
    } else if (wantedHeight < ground) {
        // Keeps the hardest landing of all substeps for Bounce, since the speed itself is reset
        // here.
        _arrival.LastFallSpeed = std::max(_arrival.LastFallSpeed, std::exchange(_now.fallSpeed, 0));
        // The caller's substep is changed, so the remaining ones run level along the ground.
        substep.y = 0;
        if (before == StateKind::Jump || before == StateKind::Falling) _now.state = StateKind::OnGround;
        if (before == StateKind::Falling) RaiseGroundedChanged();
    }
}

void MovementController::Bounce() {
    if (!_baseData.CanBouncing || State() != StateKind::OnGround || (IsPlayer() && IsSneaking())) return;
    if (_arrival.LastFallSpeed <= SlowestBounce || !CanBounce()) return;
    _now.state = StateKind::Jump;
    // The negative sign sends it upward: landing at 8 with a multiplier of 0.5 gives -4. Landings
    // at SlowestBounce or below are refused above.
    _now.fallSpeed = -_arrival.LastFallSpeed * GetBounceMultiplier();
    RaiseGroundedChanged();
}

void MovementController::RaiseGroundedChanged() {
    // A listener that throws must not break off the step with the state half updated.
    try {
        if (_movableThing) _movableThing->GroundedChanged();
    } catch (...) {
        DebugVantor::LogException();
    }
}

// --- Moves in two phases

bool MovementController::PositionWillChange(MoveDataStash& stash) const {
    // Without a waiting move the caller's stash is cleared, so it can't hold an older arrival.
    stash = _beforeWaitingMove ? _arrival : MoveDataStash{};
    return _beforeWaitingMove && ChangesCell(_now.frame.Position, _arrival.NewPos);
}

void MovementController::ConfirmMove(bool confirmed) {
    const auto before = std::exchange(_beforeWaitingMove, std::nullopt);
    if (!confirmed) {
        // Brings back ground, state, fall speed and frame together. The snapshot has been taken
        // out by then, so a second refusal does nothing.
        if (before) _now = *before;
        return;
    }
    IMovable* listener = ListenerOf(_movableThing, Brains());
    if (!listener) return;
    listener->Moved(_arrival.NewPos, ChangesCell(_now.frame.Position, _arrival.NewPos));
    Bounce();
}

// --- Outside the frame's step

void MovementController::UpdateInPlace() {
    if (!_movableThing) return;
    const Vector3 position = _entity ? _entity->ExactPosition() : _movableThing->Position();
    const VoxelsQuad quad = Cast(position);
    _now.frame.Position = position;
    _now.direction = quad.QuadDir;
    // The ground of where it was says nothing about liquids here.
    _now.main = _now.ground = quad.Main;
    CheckState(position.y);
    // Replaces the provisional ground set above, once CheckState has worked with it.
    _now.ground = _now.feet.GetDown();
}

InstantFlyResult MovementController::InstantFly(Vector3 velocity, float force, Vector3 forward, float maxStepUp,
                                                bool stopOnCollide) {
    if (!_movableThing) return {};
    const Vector3 start = _movableThing->Position(), offset = forward * _mainCircleOffset, way = velocity * force;
    const int substeps = SubstepsOf(way, _radius);
    // The frame's position is overwritten because Probe() takes its start height from there.
    Vector3 centre = _now.frame.Position = start + offset;
    _maxStepUp = maxStepUp;

    InstantFlyResult flight{.LastTestPosition = start};
    for (int i = 0; i < substeps; i++) {
        const Vector3 wanted = centre + way / float(substeps);
        Vector3 reached = wanted;
        // This is the spot aimed at, before walls correct it, so it may lie inside the obstacle.
        flight.LastTestPosition = wanted - offset;
        const auto result = CastAndConstrain(reached);
        if (!result) break;
        centre = reached;
        // Any correction counts as a collision, including one in height. The centre has already
        // taken the corrected place, so the flight ends beside the obstacle.
        if (stopOnCollide && reached != wanted) {
            flight.ConstrainPtr = result->ConstrainPtr;
            break;
        }
        CheckState(centre.y);
    }

    const Vector3 end = centre - offset;
    if (_entity)
        _entity->Propelled(end, ChangesCell(start, end));
    else
        _movableThing->Moved(end, ChangesCell(start, end));
    // The state found on the way is overridden, so the next Move continues with a fall.
    if (State() != StateKind::Soar) _now.state = StateKind::Falling;
    return flight;
}

}  // namespace Vantor::Cubora
