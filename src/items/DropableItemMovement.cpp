/*
 * Moves a dropped stack through the world until it lies still, and sets it going again when blocks
 * around it change. The view leads: ItemGO carries out each motion, and FollowView copies its
 * position to the stack and corrects the chunk. Drop fetches the view and SetOut chooses the
 * motion by drop type; jumps end in OnItemJumpEnded, moves in OnItemMovemenFinished, and both may
 * start a further move. Drop has to come before the other movements, which use the view without
 * testing it.
 */
#include <fmt/format.h>

#include <cmath>

#include "common/Vector3Extension.h"
#include "common/Vector3iExtension.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Renderer.h"
#include "entities/ai/IDropManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/DropableItem.h"
#include "items/ItemGO.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CamType.h"
#include "world/blocks/Drift.h"
#include "world/blocks/Is.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr float DropGravity = 10;
// In blocks per second.
constexpr float MinThrowSpeed = 5, MaxThrowSpeed = 8, MinPopSpeed = 1, MaxPopSpeed = 2;
constexpr float SinkSpeed = 5, PistonPushSpeed = 5, SqueezeOutSpeed = 7;
constexpr float ThrowScatter = 0.1f;
// A move starts at attempt 0 and each correction adds one. A stack that is still being corrected
// is disposed when the tenth correction ends, so it can't wander between cells forever.
constexpr int MaxSettleAttempts = 10;

// It changes its shape, not its kind.
bool SwingsOpen(const BlockData& cell) {
    return BlockHelper::IsDoor(cell) || BlockHelper::IsTrapdoor(cell) || BlockHelper::IsFenceGate(cell);
}

Engine::Vector3 SomewhereInCell() {
    return {RandomManager::NextFloat(-0.5f, 0.5f), 0, RandomManager::NextFloat(-0.5f, 0.5f)};
}

}  // namespace

DropableItem::Step DropableItem::Callback(std::function<void(DropableItem&)> action) {
    // Weak, so that a pending movement doesn't keep the stack alive. Once locked, it stays alive
    // for the whole action, even if that disposes of it.
    return [weak = weak_from_this(), action = std::move(action)] {
        if (const auto self = weak.lock(); self && self->IsInPlay()) action(*self);
    };
}

DropableItem::Step DropableItem::Follower() {
    return Callback(&DropableItem::OnItemPositionChanged);
}

DropableItem::Step DropableItem::Settler(int attempt, Step before) {
    return Callback([attempt, before = std::move(before)](DropableItem& item) {
        if (before) before();
        // The caller's function runs first and may dispose of the stack, hence the second look. If
        // the stack is gone before it arrives, neither of the two runs.
        if (item.IsInPlay()) item.OnItemMovemenFinished(attempt);
    });
}

DropableItem::Step DropableItem::Lander() {
    return Callback(&DropableItem::OnItemJumpEnded);
}

Engine::Vector3 DropableItem::ViewPosition() const {
    return ItemGO->GetTransform().Position();
}

// --- Setting out

void DropableItem::Drop(PosType posType, Vector3 pos, Vector3 direction) {
    using enum Cubora::DropType;
    // For Voxel the given position is ignored and the stack's own one holds.
    if (posType == PosType::Stacked) SetItemPosition(pos);
    const bool isStuck = DropType() == ProjectileStuckInBlock;
    // The view has to exist before SetOut, which moves it at once.
    ItemGO = Container.PoolManager()->GetItemGO();
    ItemGO->GetTransform().SetLocalEulerAngles(_rotation);
    ItemGO->MeshTr().SetLocalEulerAngles(_meshRotation);
    ItemGO->Init(Container, ItemPosition(), *this, {.rotate = OnGround && !isStuck, .shadow = !isStuck});
    SetOut(direction);
}

void DropableItem::SetOut(Vector3 direction) {
    using enum Cubora::DropType;
    Cubora::Chunk* target = ChunkAt(Cell());
    if (!IsStable(target) || !EnterChunk(*target)) {
        // The constructors note a chunk without joining its list. Clearing it here lets OnTick try
        // again, since that only looks at stacks without a chunk.
        if (Cubora::Chunk* own = Chunk; own && !own->ChunkItems().Contains(shared_from_this())) Chunk = nullptr;
        return;
    }

    switch (DropType()) {
        case InstantPlace: return PlaceAtRest();
        case Throw: {
            // It stays out of reach until Land, or FallDown if the throw is cut short.
            CanBeMovedToPlayer = false;
            ItemGO->SetFlying(true);
            const Vector3 way = direction + RandomManager::RandomPointInsideSphere(ThrowScatter, 0);
            // With this camera type the throw goes the opposite way, scatter included.
            const bool cameraFacesPlayer = Container.GameSettings()->CamType() == static_cast<int>(CamType::SC);
            return Jump(cameraFacesPlayer ? -way : way, RandomManager::NextFloat(MinThrowSpeed, MaxThrowSpeed));
        }
        case Fall:
            CanBeMovedToPlayer = true;
            ItemGO->RotateAnim(true);
            // OnTick's late start passes no direction, so a random level one is chosen.
            if (direction == Vector3::Zero) direction = SomewhereInCell().Normalised();
            return Jump(direction, RandomManager::NextFloat(MinPopSpeed, MaxPopSpeed));
        case ProjectileStuckInBlock: CanBeMovedToPlayer = true; return;
        default: DebugVantor::LogError(fmt::format("No drop of DropType: {0}", static_cast<int>(DropType())));
    }
}

void DropableItem::PlaceAtRest() {
    // SetOut comes here only with a stable chunk, without which there would be no position to rest
    // at.
    Vector3 rest = CheckBlockUnder(Cell()).Position;
    const BlockData thin = BlockAt(RoundToV3i(rest));
    if (thin.ItemId() != Orbweave::ItemId::Void && thin.ItemId() != Orbweave::ItemId::Air)
        rest.y = std::floor(rest.y) + thin.Height();
    if (Container.GameData()->WorldData.MultiplayerType != MultiplayerType::None) rest += SomewhereInCell();
    SetItemPosition(rest);
    // Also when its file was read before the ground under it.
    OnGround = true;
    ItemGO->GetTransform().SetPosition(rest);
    ItemGO->RotateAnim(true);
    ItemGO->SetLying(true);
    // A move of no length: it settles in the next frame.
    ItemGO->MoveTo(rest, Follower(), Settler(0));
}

void DropableItem::Jump(Vector3 direction, float force) {
    ItemGO->SetLying(false);
    // A jump ends in the Lander, not the Settler, since the height of the ground is still to be
    // found.
    ItemGO->Jump(direction, Follower(), Lander(), force, DropGravity);
}

void DropableItem::MoveTo(Vector3 targetPos, float speed, std::function<void()> onItemMoveFinished) {
    ItemGO->MoveTo(targetPos, Follower(), Settler(0, std::move(onItemMoveFinished)), speed);
}

void DropableItem::MoveTo(IPlayerController& player, float speed, std::function<void()> onItemMoveFinished) {
    ItemGO->MoveTo(player, Follower(), Settler(0, std::move(onItemMoveFinished)), speed);
}

// --- On the way

// False when the view is outside of the loaded world.
bool DropableItem::FollowView() {
    const Vector3 before = ItemPosition(), now = ViewPosition();
    SetItemPosition(now);
    // The chunk is looked up from the stored position, so that is set first and put back if there
    // is no stable chunk there.
    if (!IsStable(CorrectItemChunk(Chunk))) {
        SetItemPosition(before);
        return false;
    }
    // Moving from x 2.6 to 3.4 stays in cell 3 and marks nothing; going on to 3.6 enters cell 4
    // and marks the chunk that now holds the stack.
    if (Cubora::Chunk* own = Chunk; own && RoundToV3i(now) != RoundToV3i(before)) own->MarkAsChanged(true);
    return true;
}

void DropableItem::OnItemPositionChanged() {
    const auto self = shared_from_this();
    // After a failed follow the position is the last good one again. The stack goes only if that
    // place isn't loaded either, so it survives a view that strays over the edge.
    if (!FollowView() && !IsStable(CorrectItemChunk(Chunk))) return Dispose();
    const bool removed = CheckDestruction();
    Container.DropManager()->DroppableItemPositionChanged(*this, removed, false);
    if (removed) return;
    if (auto* player = dynamic_cast<ClientPlayerController*>(Container.LocalPlayer().Get()))
        CheckIfCanPickup(*player, player->TrPosition());
}

void DropableItem::OnUpdate() {
    // Drifting sets the view's position directly, so it waits until no movement is running.
    if (ItemGO && !ItemGO->IsMoving()) TryMoveInLiquid();
}

void DropableItem::TryMoveInLiquid() {
    const BlockData liquid = BlockAt(Cell());
    if (!Is::Liquid(liquid.ItemId())) return;
    const Vector3 next = ViewPosition() + DriftOf(liquid.AdditionalData()) * Engine::Clock::Delta();
    const BlockData ahead = BlockAt(RoundToV3i(next));
    if (BlockOf(ahead).IsCollider()) return;
    ItemGO->GetTransform().SetPosition(next);
    OnItemPositionChanged();
    // Past the end of the liquid it is treated like the end of a jump, which finds the ground and
    // lets it sink. The position change before may have disposed of it.
    if (IsInPlay() && ahead.ItemId() == Orbweave::ItemId::Air) OnItemJumpEnded();
}

// --- Coming to rest

void DropableItem::OnItemMovemenFinished(int attempt) {
    if (attempt == MaxSettleAttempts) return Dispose();
    const auto self = shared_from_this();
    FollowView();
    if (CheckDestruction()) return;
    MovementFinished.Raise(*this);
    Container.DropManager()->DroppableItemPositionChanged(*this, false, true);
    // Listeners or the drop manager may have taken the stack away.
    if (!IsInPlay()) return;

    const Vector3i cell = Cell();
    const BlockData around = BlockAt(cell);
    // The same block is passed as old and new: a closed door pushes the stack out as if it had
    // just appeared.
    if (SwingsOpen(around)) OnOwnCellChanged(around, around);

    std::optional<Vector3> next;
    if (const auto under = BlockHelper::CheckBlockUnder(cell, Container);
        under.IsOk && RoundToV3i(under.Position) != cell)
        next = under.Position;
    // At y 64.7 the cell is 65 and the fraction 0.7, so a collider there means that the stack is
    // stuck in it; at 65.2 it is left alone. The way out replaces a fall chosen above.
    if (const float y = ItemPosition().y; BlockOf(around).IsCollider() && y - std::trunc(y) >= 0.5f) {
        const Vector3i empty = BlockHelper::GetNearestEmptyBlock(cell, false, false, Container);
        if (empty != cell && empty != Vector3i::Zero) next = Utils::ToV3(empty);
    }
    if (next && IsInPlay()) ItemGO->MoveTo(*next, Follower(), Settler(attempt + 1));
}

void DropableItem::OnItemJumpEnded() {
    const Vector3 position = ViewPosition();
    const Vector3i cell = RoundToV3i(position);
    if (BlockOf(BlockAt(cell)).IsCollider()) {
        const Vector3i empty = BlockHelper::GetNearestEmptyBlock(cell, false, false, Container);
        // No empty cell was found, so it lies where it is.
        if (empty == cell) return Land(position.y);
        return ItemGO->MoveTo(Utils::ToV3(empty), Follower(), Lander(), SinkSpeed);
    }
    const BlockData below = BlockAt(Down(cell));
    // The top of the block below: a collider of height 0.5 at y 64 gives 64.5.
    if (BlockOf(below).IsCollider()) return Land(static_cast<float>(cell.y - 1) + below.Height());
    // It looks at the ground again when it is there: that may be gone by then.
    const int restHeight = RoundToV3i(CheckBlockUnder(cell).Position).y;
    if (restHeight == cell.y) return Land(position.y);
    // From y 70 above full blocks at 64 it sinks to 65 in one second, and the Lander then finds
    // the collider and lands it.
    ItemGO->MoveTo({position.x, static_cast<float>(restHeight), position.z}, Follower(), Lander(), SinkSpeed);
}

void DropableItem::Land(float height) {
    const Vector3 position = ViewPosition();
    ItemGO->GetTransform().SetPosition({position.x, height, position.z});
    FollowView();
    // Before it can be picked up: what was thrown at one's feet stays there until one moves.
    MovementFinished.Raise(*this);
    CanBeMovedToPlayer = true;
    OnGround = true;
    // A finished throw or fall mustn't start over: a later SetOut now places the stack at rest.
    _dropType = Cubora::DropType::InstantPlace;
    ItemGO->RotateAnim(true);
    ItemGO->SetLying(true);
    Container.DropManager()->DroppableItemPositionChanged(*this, false, true);
}

// --- Blocks that change

void DropableItem::OnBlockChanged(const std::vector<Vector3i>& worldBlockPos, const std::vector<BlockData>& oldData,
                                  const std::vector<BlockData>& newData) {
    // The three lists run in parallel, so the other two must be at least as long as the positions.
    // Each change may dispose of the stack, hence the test in every round.
    for (size_t i = 0; i < worldBlockPos.size() && ItemGO && IsInPlay(); i++)
        OnSingleBlockChanged(worldBlockPos[i], oldData[i], newData[i]);
}

void DropableItem::OnSingleBlockChanged(Vector3i wpos, const BlockData& oldBlock, const BlockData& newBlock) {
    if (oldBlock.ItemId() == newBlock.ItemId() && !SwingsOpen(oldBlock)) return;
    const Vector3i cell = Cell();
    const bool isBelow = wpos == Down(cell);
    // On a block of height 0.9 at y 64 the stack lies at 64.9, which rounds to cell 65. The low
    // block below is then treated like the stack's own cell.
    if (wpos == cell || (isBelow && oldBlock.Height() < 1)) return OnOwnCellChanged(oldBlock, newBlock);

    // Off the ground an arrow or a trident depends on the block that holds it, so changes below
    // don't matter to it.
    if (ProjectileCanStuckInBlock(ItemId) && !OnGround) {
        if (newBlock.ItemId() == Orbweave::ItemId::Air && IsHeldBy(wpos)) FallDown();
    } else if (isBelow && !(BlockOf(oldBlock).IsCollider() && BlockOf(newBlock).IsCollider())) {
        FallDown();
    }
}

void DropableItem::OnOwnCellChanged(const BlockData& oldBlock, const BlockData& newBlock) {
    if (CheckDestruction()) return;
    if (newBlock.ItemId() == Orbweave::ItemId::Piston_Head)
        return Jump(Utils::ToV3(newBlock.FaceDirection()), PistonPushSpeed);
    if (BlockOf(newBlock).IsCollider()) {
        const Engine::Vector2 aside = RandomManager::RandomPointInsideCircle(1, 0);
        // Mostly upwards: with aside (1, 0) the direction is about (0.45, 0.89, 0), which is 3.1
        // sideways and 6.3 up at speed 7.
        return Jump(Vector3(aside.x, 2, aside.y).Normalised(), SqueezeOutSpeed);
    }
    if (Is::Slab(oldBlock.ItemId()) && !Is::SlabUpsideDown(oldBlock) && newBlock.ItemId() == Orbweave::ItemId::Air) {
        ComeLoose();
        // A lower slab is half a block high, so the stack goes from 64.5 to 64. If there is
        // nothing below, settling sends it further down.
        return MoveTo(ViewPosition() + Vector3::Down * 0.5f, -1);
    }
    // What it lay on may have been a thin block below it.
    if (!ItemGO->IsMoving() && !BlockOf(BlockAt(Down(Cell()))).IsCollider()) return FallDown();
    ComeLoose();
}

// Whether a stuck arrow hangs in this cell.
bool DropableItem::IsHeldBy(Vector3i wpos) {
    // The full cube of the cell, half a block to each side of its centre.
    const Engine::Box block(Utils::ToV3(wpos), Vector3::One * 0.5f);
    return wpos == ArrowAnchor() || (IsNeighbor(wpos, Cell()) && ItemGO->Mesh().Bounds().Overlaps(block));
}

void DropableItem::FallDown() {
    const BlockUnderData under = CheckBlockUnder(Cell());
    // Not ok means no stable chunk, so there is no ground to fall to.
    if (!under.IsOk) return Dispose();
    // A throw that is cut short ends here.
    CanBeMovedToPlayer = CanBeMovedToPlayer || DropType() == Cubora::DropType::Throw;
    ComeLoose();
    ItemGO->SetLying(true);
    MoveTo(under.Position, -1);
}

// An arrow or a trident lies from now on like anything else.
void DropableItem::ComeLoose() {
    if (!ProjectileCanStuckInBlock(ItemId)) return;
    ItemGO->MakeAsDrop();
    OnGround = true;
    // This also ends the return of a Loyalty trident from any distance, which needs the stuck
    // type.
    _dropType = Cubora::DropType::InstantPlace;
}

}  // namespace Vantor::Cubora
