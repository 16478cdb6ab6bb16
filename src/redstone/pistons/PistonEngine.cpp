/*
 * Drives one piston between its retracted and its extended state. On and Off store the wish, and
 * FollowSwitch compares it with the state and calls Push or Pull. These gather the blocks, reserve
 * and lift them through a PistonMove, and leave the rest to Launch. When the move ends, by its
 * callback or by FinishMove, Arrive lands the blocks and sets the resting state, after which the
 * switch is looked at again. A move that can't start leaves the engine in a state under tension,
 * to be retried.
 */
#include "redstone/pistons/PistonEngine.h"

#include "common/DirectionExtension.h"
#include "common/Utils.h"
#include "common/Vector3iExtension.h"
#include "entities/catalogue/Vehicles.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/PistonManager.h"
#include "redstone/RedstoneState.h"
#include "redstone/pistons/PistonMove.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/MachineBlocks.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The switch starts out in agreement with the block, so a new engine moves nothing until it is
// switched.
PistonEngine::PistonEngine(IServiceLocator* container, Vector3iD position, const BlockData& data)
    : BaseTileEntity(position.Pos),
      _container(container),
      _direction(data.FaceDirection()),
      _dimension(position.Dim),
      _state(data.ItemId() == ItemId::Piston_Extension ? PistonState::On : PistonState::Off),
      _isSwitchedOn(_state == PistonState::On) {}

// Defined here because the header only declares PistonMove, and unique_ptr needs the complete type
// to delete it.
PistonEngine::~PistonEngine() = default;

PistonManager& PistonEngine::Manager() const {
    return Engine::Need(_container->TileEntityManager()->PistonManager());
}

BlockData PistonEngine::PartOf(ItemId id) const {
    // The extended base and the head have the same item id for both kinds of piston, so the sticky
    // mark tells them apart. Sticky_Piston needs no mark.
    const bool isMarked = IsSticky() && id != ItemId::Sticky_Piston;
    return BlockData({.ItemId = id, .DecorId = isMarked ? BlockPiston::STICKY : uint8_t(0), .Face = _direction});
}

bool PistonEngine::Lock(IPlayerController* playerController) {
    SetInteractPlayerController(playerController);
    return false;
}

// What was wished for at the old place is dropped: the engine is at rest and retracted, and needs
// a new On to push from here.
void PistonEngine::Move(Vector3i newPos) {
    BaseTileEntity::Move(newPos);
    _state = PistonState::Off;
    _isSwitchedOn = false;
}

void PistonEngine::Dispose() {
    _state = PistonState::Destroyed;
    BaseTileEntity::Dispose();
}

// --- Switching

void PistonEngine::On() {
    const auto still = _container->RedstoneManager()->HoldStill();
    _isSwitchedOn = true;
    FollowSwitch();
}

void PistonEngine::Off() {
    const auto still = _container->RedstoneManager()->HoldStill();
    _isSwitchedOn = false;
    FollowSwitch();
}

bool PistonEngine::Fits(const BlockData& cell) const {
    // The base cell becomes an extension as soon as a push starts, and turns back only when a pull
    // arrives. So it is the plain base in these two states alone, and an extension while pushing
    // or pulling.
    const bool isIn = _state == PistonState::Off || _state == PistonState::PushingUnderTension;
    const BlockData own = PartOf(!isIn        ? ItemId::Piston_Extension
                                 : IsSticky() ? ItemId::Sticky_Piston
                                              : ItemId::Piston);
    return cell.ItemId() == own.ItemId() && cell.FaceDirection() == _direction;
}

bool PistonEngine::CanMove() const {
    return _state != PistonState::Destroyed && _direction <= Direction::Down &&
           Is::PistonBase(_container->World()->GetBlockData(WorldPos()).ItemId());
}

void PistonEngine::FollowSwitch() {
    // During a move the wish is only stored, and the arrival comes back here. After On, Off, On
    // during a push, wish and state agree and nothing follows; after On, Off a pull does.
    if (IsMoving() || !CanMove()) return;
    const bool isOut = _state == PistonState::On || _state == PistonState::PullingUnderTension;
    // This also ends a wait: if a piston that couldn't push is switched off, it is simply Off
    // again.
    if (_isSwitchedOn == isOut) {
        _state = isOut ? PistonState::On : PistonState::Off;
    } else if (!(isOut ? Pull() : Push())) {
        _state = isOut ? PistonState::PullingUnderTension : PistonState::PushingUnderTension;
        Manager().RetryAfterChange(shared_from_this());
    }
}

void PistonEngine::DestroyHead() {
    const auto still = _container->RedstoneManager()->HoldStill();
    // Keeps the engine alive to the end of the method, even if the manager lets go of it.
    const auto self = shared_from_this();
    const BlockDataPosition head = _container->World()->GetBlockDataPosition(Shift(WorldPos(), _direction), false);
    const BlockData cell = head.BlockData();
    if (_state == PistonState::On && cell.ItemId() == ItemId::Piston_Head && cell.FaceDirection() == _direction)
        head.SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
    Manager().UnregisterEntity({WorldPos(), _dimension});
}

// --- Moving

// Part of what hangs together is in land that is away.
bool PistonEngine::IsTorn(const PushedBlocksGroup& group) const {
    return group.IsCutOff && Rules::LandGoesOn(*_container->GameData());
}

bool PistonEngine::Push() {
    const PushedBlocksGroup group(*_container->World(), WorldPos(), _direction, {.Push = true});
    auto move = std::make_unique<PistonMove>(*_container, _dimension, _direction);
    // All that can refuse comes before the first write to the world, so after a false FollowSwitch
    // can simply try again later.
    if (!group.CanMove || IsTorn(group) || !move->Reserve(group)) return false;
    move->Write(WorldPos(), PartOf(ItemId::Piston_Extension));
    move->Lift(group);
    move->AddHead(WorldPos(), PartOf(ItemId::Piston_Head));
    _container->SoundsManager()->PlayPistonSound(Utils::ToV3(WorldPos()), RedstoneState::Activated);
    Launch(std::move(move), PistonState::Pushing);
    return true;
}

bool PistonEngine::Pull() {
    IWorld& world = *_container->World();
    const Vector3i front = Shift(WorldPos(), _direction);
    if (!IsStable(world.GetChunk(front))) return false;
    auto move = std::make_unique<PistonMove>(*_container, _dimension, Anti(_direction));
    const BlockData head = world.GetBlockData(front);
    // In a damaged world something else may stand there, which stays.
    if (head.ItemId() == ItemId::Piston_Head && head.FaceDirection() == _direction) {
        PushedBlocksGroup group(world, WorldPos(), _direction, {.Push = false, .Sticky = IsSticky()});
        // Waits for the missing land. Going on would leave behind blocks that belong to the load.
        if (IsTorn(group)) return false;
        // A load that can't come doesn't hold the piston out: the group is replaced by the head
        // alone, which returns without it.
        if (!group.CanMove || !move->Reserve(group)) {
            group = PushedBlocksGroup(head, front);
            move->Reserve(group);
        }
        move->Lift(group);
        OnPulled(group);
    }
    // Reached even if no head was found. The move is then empty, but it is still needed, since
    // Arrive is what turns the extension back into the base.
    _container->SoundsManager()->PlayPistonSound(Utils::ToV3(WorldPos()), RedstoneState::Deactivated);
    Launch(std::move(move), PistonState::Pulling);
    return true;
}

void PistonEngine::Launch(std::unique_ptr<PistonMove> move, PistonState state) {
    _move = std::move(move);
    _state = state;
    Manager().AddMoving(shared_from_this());
    // The weak pointer keeps a pending callback from prolonging the engine's life. The count
    // guards against a late one: if FinishMove ended move 1 and move 2 is under way, the callback
    // of move 1 finds 2 instead of 1 and leaves.
    const auto onArrived = [engine = weak_from_this(), count = ++_moveCount] {
        const auto self = engine.lock();
        if (!self) return;
        const auto still = self->_container->RedstoneManager()->HoldStill();
        if (!self->IsMoving() || self->_moveCount != count) return;
        self->Arrive();
        self->FollowSwitch();
    };
    // This can run inside On or Off, which already hold the circuits still, so HoldStill has to
    // allow nesting.
    if (!_move->Start(onArrived)) FinishMove();
}

void PistonEngine::Arrive() {
    const auto self = shared_from_this();
    // Taking the move out first makes IsMoving false, so that FollowSwitch can start the next one
    // afterwards.
    const std::unique_ptr<PistonMove> move = std::move(_move);
    Manager().RemoveMoving(self);
    const bool wasPushing = _state == PistonState::Pushing;
    // If the base is no longer an extension, it was broken or replaced on the way. The blocks
    // still land, but the base isn't written back, and the engine is unregistered unless it is
    // already destroyed.
    const bool isWhole =
        _state != PistonState::Destroyed && move->Read(WorldPos()).ItemId() == ItemId::Piston_Extension;
    if (isWhole && !wasPushing) move->Write(WorldPos(), PartOf(IsSticky() ? ItemId::Sticky_Piston : ItemId::Piston));
    move->Land(isWhole && wasPushing);
    if (isWhole)
        _state = wasPushing ? PistonState::On : PistonState::Off;
    else if (_state != PistonState::Destroyed)
        Manager().UnregisterEntity({WorldPos(), _dimension});
}

void PistonEngine::FinishMove() {
    const auto still = _container->RedstoneManager()->HoldStill();
    // Asked only once the circuits are held, because the move may have arrived while this thread
    // waited.
    if (!IsMoving()) return;
    Arrive();
    // The game may go on after a save, and the switch may have been thrown during the move.
    Manager().ResumeLater(shared_from_this());
}

bool PistonEngine::IsMovingIn(Chunk2i column) const {
    return IsMoving() && _move->Touches(column);
}

// --- The sticky one

void StickyPistonEngine::OnPulled(const PushedBlocksGroup& group) {
    // Carts are looked up at the cells that the rails came from.
    for (const BlockInfo& cell : group.ToMove)
        if (BlockRail::IsRail(cell.BlockData.ItemId())) PullCart(cell.Position);
}

void StickyPistonEngine::PullCart(Vector3i position) const {
    Chunk* chunk = _container->World()->GetChunk(position);
    if (!chunk) return;
    for (Entity* entity : chunk->Entities().Items()) {
        auto* cart = dynamic_cast<Cart*>(entity);
        // The amount of -1 along the direction that the piston faces sends the cart back towards
        // it.
        if (cart && cart->VoxelPosition() == position && cart->IsOnRail()) cart->Push(-1, Utils::ToV3(_direction));
    }
}

}  // namespace Vantor::Cubora
