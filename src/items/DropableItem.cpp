/*
 * Keeps a dropped stack in step with the chunk lists and ends its life by age, pickup, fire or
 * cactus; the movement itself runs elsewhere. The position is the source of truth: Cell rounds it,
 * ChunkAt finds the chunk for that cell, and EnterChunk moves the stack from one chunk's list to
 * another's under Passing. Ticks and player movement lead to FlyToPlayer or Dispose, and Pickup
 * disposes of a stack that is used up. Chunk, position, age and the disposed flag are atomics,
 * since other threads read them.
 */
#include "items/DropableItem.h"

#include <fmt/format.h>

#include "common/Vector3Extension.h"
#include "common/Vector3iExtension.h"
#include "engine/graphics/Renderer.h"
#include "entities/ai/IDropManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/ItemGO.h"
#include "items/LegacyRecords.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "shared/messages/WorldChangesRepository.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Without game data this is false, so the stack is then handled as in an ordinary world.
bool IsInMinigame(IServiceLocator& container) {
    return container.GameData() && !Rules::MayTakeThings(*container.GameData());
}

bool CanTakeItems(const ClientPlayerController& player) {
    return !player.Deceased() && !player.PlayerStats()->IsDead();
}

std::string TextOf(Engine::Vector3 v) {
    return fmt::format("({:.1f}, {:.1f}, {:.1f})", v.x, v.y, v.z);
}

}  // namespace

DropableItem::DropableItem(IServiceLocator& container) : Container(container) {}

// The item id serves as the turn around y in degrees, so stacks of one kind lie at the same angle:
// id 90 gives 90 degrees.
DropableItem::DropableItem(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age,
                           std::shared_ptr<ItemMetaData> metaData)
    : DropableItem(container, pos, {0, static_cast<float>(item.ItemId), 0}, {}, Cubora::DropType::InstantPlace, item,
                   age, true, std::move(metaData)) {
    // The other constructor derives this from the block below; a stack made at rest counts as
    // lying whatever is there.
    OnGround = true;
}

DropableItem::DropableItem(IServiceLocator& container, Vector3 pos, Vector3 rot, Vector3 meshRot,
                           Cubora::DropType dropType, const Item& item, int16_t age, bool canBeAddedToInventory,
                           std::shared_ptr<ItemMetaData> metaData)
    : Item(item.StackCount(), item.ItemId, item.DecorId, item.IsBlock, item.ItemProperties.Clone(), item.BurningTime,
           item.MaxStackCount, item.ExperienceCount, item.Height, item.Width, item.ItemName),
      Age(age),
      Container(container),
      _rotation(rot),
      _meshRotation(meshRot),
      _dropType(dropType),
      _canBeAddedToInventory(canBeAddedToInventory) {
    MetaData = std::move(metaData);
    // The position comes first, since Cell, and with it Chunk and OnGround, is computed from it.
    SetItemPosition(pos);
    // This only notes the chunk. The stack joins the chunk's list in EnterChunk, which needs a
    // shared_ptr and so can't run in a constructor.
    Chunk = ChunkAt(Cell());
    OnGround = BlockOf(BlockAt(Down(Cell()))).IsCollider();
}

DropableItem::~DropableItem() = default;

void DropableItem::Init(const ItemCfg& item, const DropableItemCfg& record) {
    Item::Init(item);
    SetItemPosition({record.pos_x, record.pos_y, record.pos_z});
    _rotation = {record.rot_x, record.rot_y, record.rot_z};
    _meshRotation = {record.mrot_x, record.mrot_y, record.mrot_z};
    Age = record.age;
    OnGround = record.on_ground != 0;
    _dropType = Cubora::DropType::InstantPlace;
    Chunk = ChunkAt(Cell());
}

// --- Where it is

Engine::Vector3 DropableItem::ItemPosition() const {
    constexpr auto Relaxed = std::memory_order_relaxed;
    return {_x.load(Relaxed), _y.load(Relaxed), _z.load(Relaxed)};
}

void DropableItem::SetItemPosition(Vector3 position) {
    // Each coordinate is atomic by itself, so another thread reads whole floats, but the three
    // together are no single snapshot.
    _x.store(position.x, std::memory_order_relaxed);
    _y.store(position.y, std::memory_order_relaxed);
    _z.store(position.z, std::memory_order_relaxed);
}

bool DropableItem::IsInPlay() const {
    // Read once, since another thread may change the pointer between the test and the use. A stack
    // without a chunk counts as in play: it may be waiting for its land to load.
    const Cubora::Chunk* chunk = Chunk;
    return !_disposed && (!chunk || chunk->IsStable());
}

Vector3i DropableItem::Cell() const {
    // Cells are centred on whole coordinates, so x = 2.6 lies in cell 3.
    return RoundToV3i(ItemPosition());
}

// Land that is still empty counts as missing, or things would fall through it.
Chunk* DropableItem::ChunkAt(Vector3i cell) const {
    Cubora::Chunk* own = Chunk;
    if (own && own->WorldPos().Pos == BlockHelper::WorldToChunkPosition(cell)) return own;
    IWorld* world = Container.World();
    if (!world) return nullptr;
    // With an own chunk the search stays in that chunk's dimension; without one only the position
    // is known.
    Cubora::Chunk* chunk = own ? world->GetChunk(cell, own->WorldPos().Dimension)
                               : world->GetChunk(BlockHelper::WorldToChunkPosition(cell));
    return IsFilled(chunk) ? chunk : nullptr;
}

BlockData DropableItem::BlockAt(Vector3i cell) const {
    const Cubora::Chunk* chunk = ChunkAt(cell);
    if (!IsStable(chunk)) return BlockDatas::VoidBlock;
    // Above the top there is open air, not void, so a stack up there can still fall.
    if (cell.y >= Cubora::Chunk::SIZE_Y) return BlockDatas::AirBlock;
    return chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(cell));
}

bool DropableItem::EnterChunk(Cubora::Chunk& target) {
    // Leaving the old list may drop the last other reference, so this one keeps the stack alive
    // until it is in the new list.
    const auto self = shared_from_this();
    std::lock_guard lock(Passing);
    Cubora::Chunk* old = Chunk;
    if (!target.IsStable() || (old && !old->IsStable())) return false;
    // The old chunk can be the target already, when a constructor or Init noted it without joining
    // its list. Then the stack is only added.
    if (old && old != &target) old->RemoveItem(self);
    target.AddItem(self);
    return true;
}

Chunk* DropableItem::CorrectItemChunk(Cubora::Chunk* currentOwner) {
    Cubora::Chunk* target = ChunkAt(Cell());
    if (!IsStable(target)) return target;
    if (!Chunk) EnterChunk(*target);
    // It has moved on since the caller looked, and has to leave the caller's list all the same.
    if (currentOwner && Chunk == target) Chunk = currentOwner;
    // If the caller holds A while the stack has moved on to B, Chunk was just set back to A, so
    // the stack goes on to EnterChunk, which takes it off A's list and adds it to B's.
    if (Chunk == target) return target;
    if (IsStable(Chunk)) {
        EnterChunk(*target);
    } else {
        DebugVantor::LogError("Moving item failed. Target chunk is not valid");
    }
    return target;
}

void DropableItem::UpdateCurrentChunk() {
    Cubora::Chunk* target = ChunkAt(Cell());
    if (!IsStable(target)) return Dispose();
    if (target != Chunk) EnterChunk(*target);
}

DropableItem::BlockUnderData DropableItem::CheckBlockUnder(Vector3i cell) const {
    if (!IsStable(ChunkAt(cell))) return {};
    // From y 70 above a collider at 64 the loop stops at 65. Without any collider it ends at 0.
    Vector3i rest(cell.x, std::clamp(cell.y, 0, Cubora::Chunk::SIZE_Y), cell.z);
    while (rest.y > 0 && !BlockOf(BlockAt(Down(rest))).IsCollider()) rest.y--;
    // A stack that already rests keeps its exact position instead of snapping to the middle of its
    // cell.
    return {.IsOk = true, .Position = rest == Cell() ? ItemPosition() : Utils::ToV3(rest)};
}

// --- Leaving the world

void DropableItem::OnTick(int64_t) {
    if (MortalDrop) {
        const auto age = static_cast<int16_t>(Age.load(std::memory_order_relaxed) + 1);
        Age.store(age, std::memory_order_relaxed);
        if (age >= Constants::ItemLifeTime) return Dispose();
    }
    if (!Container.DropManager()->CanBeInPos(Cell(), Guid)) return Dispose();
    // It was dropped before its column was there.
    if (!Chunk && ItemGO && IsStable(ChunkAt(Cell()))) SetOut({});
}

void DropableItem::OnPlayerPositionChanged(ClientPlayerController& player, Vector3i cur) {
    CheckIfCanPickup(player, Utils::ToV3(cur));
}

bool DropableItem::CheckIfCanPickup(ClientPlayerController& player, Vector3 playerPos) {
    if (!CanBeMovedToPlayer || !ItemGO || !IsInPlay() || !CanTakeItems(player)) return false;
    // A stuck trident with Loyalty comes back from any distance, and at its own speed.
    const bool returns = ItemId == Orbweave::ItemId::Trident &&
                         DropType() == Cubora::DropType::ProjectileStuckInBlock &&
                         ItemProperties.Enchantment.Has(EnchantmentType::Loyalty);
    if (!returns && SquareDistanceTo(ItemPosition(), playerPos) > Constants::PICK_UP_DISTANCE) return false;

    if (ItemId == Orbweave::ItemId::XpOrb) {
        // An orb needs no room in the backpack, so it is handled before that check; it flies level
        // at its own height.
        FlyToPlayer(player, {playerPos.x, ItemPosition().y, playerPos.z}, -1);
    } else if (Helper::CanSwapCount(*this, player.Backpack()) <= 0) {
        return false;
    } else if (IsInMinigame(Container)) {
        player.RaisePickUp(*this, player.PlayerId());
    } else {
        FlyToPlayer(player, playerPos, returns ? Constants::TRIDENT_LOYALTY_VELOCITY : -1);
    }
    return true;
}

void DropableItem::FlyToPlayer(ClientPlayerController& player, Vector3 target, float speed) {
    // The player may die or vanish during the flight, so he is checked again on arrival; otherwise
    // the stack settles where it is.
    auto arrive = [player = Engine::Ref(&player)](DropableItem& item) {
        if (player && CanTakeItems(*player)) return player->PickUp(item, player->PlayerId());
        item.OnItemMovemenFinished();
    };
    // No follower is passed, so the stored position and chunk stay behind during the flight.
    // Settling brings them up to date if the pickup doesn't happen.
    ItemGO->MoveTo(target, {}, Callback(arrive), speed);
}

void DropableItem::Pickup(int count, const std::string& playerId) {
    const auto self = shared_from_this();
    // Raised before the count drops, so listeners see the full stack. Taking 20 of 64 leaves 44,
    // which settle again; taking 64 disposes of it.
    OnPickUp.Raise(*this, playerId);
    SetStackCount(StackCount() - count);
    if (StackCount() < 1) return Dispose();
    if (Cubora::Chunk* chunk = Chunk) chunk->MarkAsChanged(true);
    OnItemMovemenFinished();
}

bool DropableItem::CheckDestruction() {
    const Vector3i cell = Cell();
    if (BlockAt(cell).ItemId() != Orbweave::ItemId::Fire && BlockAt(Down(cell)).ItemId() != Orbweave::ItemId::Cactus)
        return false;
    // Without a stable chunk the stack isn't disposed, yet true still tells the caller to stop
    // handling it.
    if (IsStable(Chunk)) Dispose();
    return true;
}

void DropableItem::Dispose() {
    // The first caller wins, on whatever thread. From here on IsInPlay is false, so movement
    // callbacks that are still pending do nothing.
    if (_disposed.exchange(true)) return;
    const auto self = shared_from_this();
    if (IsInMinigame(Container)) RemoveDropFromRepository();
    if (Cubora::Chunk* chunk = Chunk; IsStable(chunk)) chunk->RemoveItem(self);
    // The drop manager and the view belong to the main thread. The captured pointer keeps the
    // stack alive until then, though its chunk has let go of it.
    InvokeInMainThread([self] {
        if (IDropManager* drops = self->Container.DropManager()) {
            drops->DroppableItemPositionChanged(*self, true, true);
            drops->DisposeItem(*self);
        }
        if (self->ItemGO) self->ItemGO->Dispose();
    });
}

void DropableItem::RemoveDropFromRepository() {
    if (auto* mode = Container.Network()->MultiplayerManager()) mode->WorldChangesRepository().RemoveDrop(Guid);
}

// --- Arrows and tridents

Vector3i DropableItem::ArrowAnchor() {
    if (!_arrowAnchor) CalculateArrowAnchor();
    return _arrowAnchor.value_or(Vector3i::Zero);
}

void DropableItem::CalculateArrowAnchor() {
    if (!ProjectileCanStuckInBlock(ItemId) || !ItemGO) return;
    const Engine::Box bounds = ItemGO->Mesh().Bounds();
    // Bounds without size give no anchor, so it stays unset and the next call tries again.
    if (bounds.extents == Vector3::Zero) return;
    // One corner of the bounds, turned with the mesh, marks the cell. Centre (5.3, 64, 5) and
    // extents (0.3, 0.1, 0.1) without a turn give (5.6, 64.1, 5.1), so cell (6, 64, 5).
    _arrowAnchor = RoundToV3i(bounds.centre + ItemGO->MeshTr().Rotation() * bounds.extents);
}

// Not const, since asking for the anchor may compute and store it.
std::string DropableItem::ToString() {
    const Cubora::Chunk* chunk = Chunk;
    return fmt::format(
        "[DropableItem: {0}, Age: {1}, ItemPosition: {2}, Chunk: {3}, ItemRotation: {4}, ItemMeshRotation: {5}, "
        "ItemMeshScale: {6}, OnGround: {7}, IsPickable: {8}, ArrowAnchor: {9}]",
        Item::ToString(), Age.load(), TextOf(ItemPosition()), chunk ? chunk->ToString() : "null", TextOf(_rotation),
        TextOf(_meshRotation), TextOf(ItemMeshScale), OnGround ? "True" : "False",
        CanBeMovedToPlayer ? "True" : "False", ArrowAnchor().ToString());
}

}  // namespace Vantor::Cubora
