// How a creature is steered, and what follows from its steps.
#include "common/Vector3Extension.h"
#include "engine/core/Transform.h"
#include "entities/IVehicle.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/building/IBuildManager.h"
#include "redstone/PressurePlateManager.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

// Moved clamps the height of the feet to this range.
constexpr float LowestFeet = 1, HighestFeet = 125;
constexpr float SlowDeviceSpeedUp = 1.25f;
// How far ahead a goal is told to guests, and how much nearer to the goal than the creature the
// last told point must be to need no new one.
constexpr float FarthestToldGoal = 6, NearestToldGoal = 2;

// Runs later than the trampling, so the cell is read again and left alone if no crop stands there
// any more. The local list of changes is not raised, because TrampleFarmland has announced the
// crop's end.
void DestroyCrop(IServiceLocator& container, Vector3i position) {
    const auto world = container.World();
    const BlockDataPosition cell = world ? world->GetBlockDataPosition(position, false) : BlockDataPosition();
    if (!Is::Crops(cell.BlockData().ItemId())) return;
    EvolvedBlocks announcedAlready;
    container.GeneralBuildManager()->ProcessDestroy(cell, cell.BlockData(), nullptr, announcedAlready, {});
}

}  // namespace

// One frame of the creature. Without a chunk it goes; in a chunk that is not stable it waits.
// Otherwise the lead comes before the brains, and MoveIdle steps in when neither has moved it.
void LivingCreature::OnUpdate() {
    if (!Chunk()) return Vanish();
    if (!Chunk()->IsStable()) return;
    // Left before any steering, which would otherwise go to the wreck.
    if (Vehicle() && Vehicle()->IsCrashed()) SetVehicle(nullptr);
    _moveInFrame = false;
    if (!CheckLead()) Brains().UpdateCreature();
    // The brains may have disposed of the creature during their update, hence the second test.
    if (!_moveInFrame && !IsDisposed()) MoveIdle();
}

// --- Steering

void LivingCreature::MoveOnTarget(Vector3 finalPosition, Steering steering) {
    // Set before the vehicle is asked, so a rider counts as moved too and OnUpdate doesn't follow
    // up with MoveIdle, which would clear the input.
    _moveInFrame = true;
    LookAtTarget(finalPosition, steering.rotationLerp);
    Brains().SetMoveOnTargetInput(finalPosition);
    MovementController().EnableRunning(steering.needRun);
    // Whoever rides plays no walking animation, takes no step and sends no goal of his own.
    if (SteerVehicle()) return;
    PlayAnimation(steering.needRun ? AnimantionType::Run : AnimantionType::Walk);
    Step(steering.needConfirm);
    SendMoveCreatureEvent(finalPosition, steering.needRun);
}

void LivingCreature::MoveOnTarget(Vector3i finalPosition, Steering steering) {
    MoveOnTarget(Utils::ToV3(finalPosition), steering);
}

void LivingCreature::Move(Engine::Vector2 moveInput, bool needRun) {
    _moveInFrame = true;
    MovementController().EnableRunning(needRun);
    // SteerVehicle passes Input on, so it has to be set first.
    Input = Vector3(moveInput);
    if (SteerVehicle()) return;
    PlayAnimation(Input == Vector3::Zero ? AnimantionType::Idle : AnimantionType::Walk);
    Step(false);
}

void LivingCreature::MoveIdle() {
    Input = {};
    MovementController().EnableRunning(false);
    if (SteerVehicle()) return;
    PlayAnimation(AnimantionType::Idle);
    Step(false);
    // Its own place as the goal tells guests that it has stopped.
    SendMoveCreatureEvent(Position(), false);
}

// False on foot. A boat's passenger is only carried along.
bool LivingCreature::SteerVehicle() {
    if (!Vehicle()) return false;
    const auto* boat = dynamic_cast<const Boat*>(Vehicle());
    // The passenger's input is dropped, yet the method still returns true, so he takes no step of
    // his own.
    if (!boat || boat->Driver() == this) Vehicle()->Move(Input.XY());
    return true;
}

void LivingCreature::Step(bool needConfirm) {
    Cubora::MovementController& movement = MovementController();
    movement.Move(MovementData(), {}, needConfirm);
    // The movement is held back until the brains have seen the cell that it would lead to. The
    // cast throws for a controller that is not a CreatureBrains, so only those may be steered with
    // needConfirm.
    if (needConfirm) {
        MoveDataStash stash;
        const bool willMove = movement.PositionWillChange(stash);
        movement.ConfirmMove(dynamic_cast<CreatureBrains&>(Brains()).ConfirmMove(willMove, RoundToV3(stash.NewPos)));
    }
    if (Position().y < 0) Vanish();
}

void LivingCreature::SendMoveCreatureEvent(Vector3 target, bool needRun) {
    if (!Rules::IsHost(*Container->GameData())) return;
    // A creature that gets no nearer names its own place as the goal, so guests don't push their
    // copy against the obstacle.
    if (_headway.IsHeldUp(Position(), target)) target = Position();
    // A far goal is told in parts: whoever is that far from it takes himself for lost.
    if (const Vector3 way = target - Position(); way.Length() > FarthestToldGoal) {
        // For a goal 20 blocks off, a point 6 ahead is told, which leaves 14 to go. The next is
        // told once the creature itself has 16 or less to go, that is after 4 blocks, before it
        // reaches the told point.
        if (Distance(NetTrPosition, target) < way.Length() - NearestToldGoal) return;
        target = Position() + way.Normalised() * FarthestToldGoal;
    }
    // A goal that guests already know is not sent again.
    if (EqualTo(target, NetTrPosition)) return;
    NetTrPosition = target;
    Engine::Need(Container->Network()->Peer2PeerManager()).EntityRpc().SendMoveCreature(*this, target, needRun);
}

void LivingCreature::SetTransform(Vector3 pos) {
    if (View()) View()->GetTransform().SetPosition(pos);
    SetPosition(pos);
}

float LivingCreature::RunSpeedUp() const {
    const float speedUp = Brains().RunSpeedUp();
    const bool isSlowDevice = Container->GameSettings()->Performance() == DevicePerformance::ExtraLow;
    // On the slowest devices every speed-up above 1 becomes the same 1.25, so 2 turns into 1.25; a
    // factor of 1 or less stays.
    return isSlowDevice && speedUp > 1 ? SlowDeviceSpeedUp : speedUp;
}

// --- What follows

void LivingCreature::Moved(Vector3 pos, bool isNewVoxelPosition) {
    // Compared before SetPosition overwrites the old place. Only a player's body can count as
    // standing still here.
    const bool isPlayer = Id() == EntityId::Player, standsStill = isPlayer && pos == Position();
    SetPosition({pos.x, Engine::Clamp(pos.y, LowestFeet, HighestFeet), pos.z});
    const Cubora::MovementController& movement = MovementController();
    if (isNewVoxelPosition && !standsStill) ProgressStepCycle();
    Container->PressurePlateManager()->UpdateEntityMovement(*this, movement.GroundPtr(), movement.FeetPtr());
    if (isPlayer) Container->GeneralBuildManager()->CheckGroundPtr(movement.GroundPtr());
    // Comes last, because a new cell may make the creature despawn.
    if (isNewVoxelPosition) OnVoxelPositionChanged(movement.FeetPtr().WorldPos());
}

void LivingCreature::GroundedChanged() {
    if (!IsGrounded()) return PlayAnimation(AnimantionType::Fall);
    // Dummies leave the soil whole.
    if (!IsDummy() && MovementController().GroundPtr().BlockData().ItemId() == ItemId::Farmland) TrampleFarmland();
    PlayAnimation(Input == Vector3::Zero ? AnimantionType::Stop : AnimantionType::Walk);
}

void LivingCreature::TrampleFarmland() {
    const VoxelPtr soil = MovementController().GroundPtr(), above = soil.GetUp();
    IWorld& world = *Container->World();
    EvolvedBlocks changes;
    // The old block is noted before SetBlock puts dirt in its place.
    IWorld::AddUpdatedBlock(changes, soil.Chunk(), soil.WorldPos(), soil.BlockData(), BlockDatas::DirtBlock);
    world.SetBlock(soil.WorldPos(), BlockDatas::DirtBlock, {.Render = true});
    if (Is::Crops(above.BlockData().ItemId())) {
        IWorld::AddUpdatedBlock(changes, above.Chunk(), above.WorldPos(), above.BlockData(), BlockDatas::AirBlock);
        // The crop is announced as air at once, but destroyed on the main thread. The task holds
        // the container and the cell, not the creature, which may be gone by then.
        ScheduleToMainThread([container = Container, crop = above.WorldPos()] { DestroyCrop(*container, crop); });
    }
    world.RaiseUpdatedBlockEvents(changes);
}

void LivingCreature::OnVoxelPositionChanged(Vector3i pos) {
    DamageableEntity::OnVoxelPositionChanged(pos);
    // The creature may have ended in the base call or go now for being far away; then neither the
    // spawn manager nor the brains hear of the new cell.
    if (IsDisposed() || DespawnWhenFar()) return;
    Container->SpawnManager()->EntityPositionChanged(pos, *this);
    Brains().OnVoxelPositionChanged(pos);
}

void LivingCreature::OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) {
    Brains().OnEntityPositionUpdated(pos, entity);
}

}  // namespace Vantor::Cubora
