#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "entities/CreatureInfo.h"
#include "entities/movement/BlockCollisions.h"
#include "entities/movement/IMovable.h"
#include "shared/types/EntityId.h"
#include "world/storage/VoxelCaster.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

class ColumnProbe;
struct ConstrainResult;
class Entity;
class ICreatureController;
class IEffectManager;
class IPlayerController;
class LivingCreature;

enum class StateKind : uint8_t { OnGround = 0, Jump = 1, Falling = 2, Swimming = 3, Climb = 4, Soar = 5 };
enum class SpeedKind : uint8_t { Walk = 0, Run = 1, Eat = 2, Shoot = 3, Sneaking = 4 };
enum class HandsState : uint8_t { Other = 0, Eat = 1, Shoot = 2 };
enum class SurfaceKind : uint8_t { Usual = 0, Ice = 1, SoulSand = 2 };

// Where a move that waits for confirmation would end.
struct MoveDataStash {
    Engine::Vector3 NewPos;
    float LastFallSpeed = 0;  // at the move's landing; 0 without one
};

struct InstantFlyResult {
    // Where the last step led before blocks had their say.
    Engine::Vector3 LastTestPosition;
    // The cell that stopped the flight; without a value when none did.
    VoxelPtr ConstrainPtr;
};

// Moves one carrier through the blocks, and knows the cells around it. Here the cell at height j reaches from j to
// j + 1, and half a block to each side of its position. Main thread; a step allocates nothing.
class MovementController : public Engine::Subscriber {
public:
    using Vector3 = Engine::Vector3;

    // A fat carrier moves as a square of its full width; all others as a circle that fits between two blocks.
    MovementController(IMovable& movable, const MovementBaseData& baseData, IServiceLocator* container, bool isFat);
    // From here on it moves and tells nobody.
    void Dispose();
    // It keeps nothing that a new life must be without.
    void ResetParameters() {}  // spare

    // --- Moving
    // One frame's step. `move` stands in for what the input asks. With `needConfirm` the carrier stays where it is
    // until ConfirmMove; fat ones never wait.
    void Move(const MovementUpdateData& moveData, std::optional<Vector3> move = {}, bool needConfirm = false);
    // Whether the waiting move leads into another cell.
    bool PositionWillChange(MoveDataStash& stash) const;
    // Takes the waiting move, or undoes it.
    void ConfirmMove(bool confirmed);
    // Looks at the cells anew, after the carrier was put somewhere.
    void UpdateInPlace();
    // Straight by velocity · force within the call: for knock-backs and projectiles.
    InstantFlyResult InstantFly(Vector3 velocity, float force, Vector3 forward, float maxStepUp, bool stopOnCollide);

    // --- Input and modes
    // From the ground, once for each press.
    void Jump(float jumpIncrease);
    void JumpRelease() { _jumpPressed = false; }
    // A player who sneaks or is hungry doesn't run.
    void EnableRunning(bool enable);
    void EnableSneaking(bool enable);
    void EnableFly(bool fly);
    void EnableEat(bool enable) { SetHands(HandsState::Eat, enable); }
    void EnableShoot(bool enable) { SetHands(HandsState::Shoot, enable); }
    // Whether it climbs whole blocks by itself.
    void EnableStepUp(bool enable) { _autoJumpEnabled = enable; }
    void SetMoveState(StateKind state) { _now.state = state; }
    void SetAgentHeight(float height) { _agentHeight = height; }
    // Makes the kind of block solid for this carrier.
    void SetAdditionalCollider(ItemId id) { _collisionsData.SetBits(id, CollisionKind::Solid); }

    // --- State
    StateKind State() const { return _now.state; }
    SpeedKind SpeedState() const { return _speedState; }
    HandsState HandState() const { return _handsState; }
    bool IsGrounded() const { return State() == StateKind::OnGround || State() == StateKind::Climb; }
    bool IsInLiquid() const { return State() == StateKind::Swimming; }
    // In blocks a second: what the input would give now, and what the last step made.
    float GetSpeed() const;
    Vector3 PrevVelocity() const { return _now.velocity; }
    void SetPrevVelocity(Vector3 velocity) { _now.velocity = velocity; }  // spare
    float Radius() const { return _radius; }
    // A long body's circle is at its front.
    float MainCircleOffset() const { return _mainCircleOffset; }
    Vector3 ColliderPosition() const;

    // --- The cells around the carrier
    VoxelPtr FeetPtr() const { return _now.feet; }
    VoxelPtr HeadPtr() const { return _now.head; }
    // What carries it.
    VoxelPtr GroundPtr() const { return _now.ground; }
    // Below the middle of its circle, and the side on which the circle reaches into other cells.
    VoxelPtr LastMainPtr() const { return _now.main; }
    Dir9 LastDirection() const { return _now.direction; }

    bool IsHeadInWater() const;
    bool IsHeadInLava() const;
    bool IsHeadInLiquid() const { return IsHeadInWater() || IsHeadInLava(); }
    // Its head is in what it can't breathe; for a fish that is air.
    bool SuffocatingInLiquid() const;
    bool SuffocatingInSolid() const;
    static bool SuffocatingBlock(ItemId id) { return id != ItemId::Void && id != ItemId::Piston_Head; }
    bool OnSlime() const;
    bool CanBounce() const { return GetBounceMultiplier() > 0; }
    float GetBounceMultiplier() const;

    // The same place at the height of the cell below the feet.
    static Vector3 CorrectYForCircleCast(Vector3 pos);

private:
    static constexpr float Gravity = 20, MaxFallSpeed = 20;

    // All that a move changes, so that it can be undone.
    struct Motion {
        MovementUpdateData frame;
        Vector3 velocity, lastForward;
        VoxelPtr main, ground, feet, head;
        Dir9 direction = Dir9::Zero;
        StateKind state = StateKind::OnGround;
        SurfaceKind surface = SurfaceKind::Usual;
        bool slowed = false;  // stays while in the air
        float fallSpeed = 0;  // downwards
    };

    // The step
    void MoveSingle(std::optional<Vector3> move);
    bool Sweep(Vector3& centre, Vector3 way, Vector3 offset);
    bool SweepRear(Vector3& centre, Vector3 offset);
    bool RestsOnGroundBelowMiddle(Vector3& centre, Vector3 offset, float wantedHeight) const;
    void MoveFat(std::optional<Vector3> move);
    VoxelsQuad Cast(Vector3 centre) const;
    std::optional<ConstrainResult> CastAndConstrain(Vector3& centre);
    Vector3 PlanMove(Vector3 centre, std::optional<Vector3> move);
    void StandStill();
    void MeasureVelocity(Vector3 position);
    float StepUpHeight() const;
    void MeetGround(float wantedHeight, float ground, Vector3& substep);
    void Bounce();
    void RaiseGroundedChanged();
    void CheckState(float height);
    bool VinesHoldOn() const;
    ColumnProbe Probe() const;
    void Apply(const ConstrainResult& result);

    // What the carrier wants
    Vector3 GetDesiredMove(Vector3 centre);
    Vector3 Slide(Vector3 velocity) const;
    void Swim(Vector3 centre, Vector3& way);
    void Dive(Vector3& way);
    void Float(float feet, Vector3& way);
    float LiquidSurface() const;
    void Drift(Vector3& way) const;
    void Climb(Vector3 velocity, Vector3& way);
    void Fall(Vector3& way);
    void CheckSurfaceState();
    float SpeedByState() const;
    bool HasDepthStrider() const;
    bool Sinks(bool pressesForward) const;

    void SetHands(HandsState state, bool enable);
    bool IsSneaking() const { return _speedState == SpeedKind::Sneaking; }
    bool IsPlayer() const { return Kind() == EntityId::Player; }
    bool TouchesLiquid() const;
    bool IsInCobweb() const;
    EntityId Kind() const;
    ICreatureController* Brains() const;
    IEffectManager* Effects() const;
    IPlayerController* Player() const;

    IServiceLocator* _container;
    // The carrier, and the same as an entity and as a creature where it is one.
    IMovable* _movableThing;
    Entity* _entity;
    LivingCreature* _creature;

    const MovementBaseData _baseData;
    BlockCollisions _collisionsData;
    const bool _isFat;
    float _agentHeight, _radiusDefault, _radius, _mainCircleOffset = 0;
    bool _autoJumpEnabled = true;

    Motion _now;
    SpeedKind _speedState = SpeedKind::Walk;
    HandsState _handsState = HandsState::Other;
    bool _jumpPressed = false;
    bool _liquidMoveUp = false;  // the rising half of bobbing
    float _maxStepUp = 0;        // in this substep
    Vector3 _desiredMove;        // smoothed, for the cinematic camera

    MoveDataStash _arrival;
    std::optional<Motion> _beforeWaitingMove;
};

}  // namespace Vantor::Cubora
