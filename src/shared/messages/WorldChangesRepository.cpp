/*
 * Keeps the block changes and dropped items of the world, grouped by chunk column and dimension.
 * Positions are turned into a ComplexFilter, which is the key into _changes, and the methods guard
 * that map with _lockObj. Update leaves the locking to Replace. Lookups copy their result out, so
 * it stays valid after the lock is released.
 */
#include "shared/messages/WorldChangesRepository.h"

#include "shared/util/Errors.h"
#include "shared/util/Utils.h"

namespace Vantor::Orbweave {

namespace {

// Clearing the low four bits rounds down to a multiple of 16, also below zero: 37 gives 32 and -1
// gives -16.
ComplexFilter ColumnOf(Vector3i position, DimensionType dimension) {
    ComplexFilter column;
    column.Filter = Utils::MakeLong(position.x & ~15, position.z & ~15);
    column.Dimension = static_cast<uint8_t>(dimension);
    return column;
}

// Must agree with ColumnOf: 37.5 gives floor 2 and so 32, -0.5 gives floor -1 and so -16.
// Multiplying unsigned avoids signed overflow.
int32_t ColumnStart(float coordinate) {
    return static_cast<int32_t>(static_cast<uint32_t>(MathHelper::Floor(coordinate * 0.0625f)) * 16);
}

}  // namespace

ComplexFilter::ComplexFilter(float worldX, float worldZ, uint8_t dimension)
    : Filter(Utils::MakeLong(ColumnStart(worldX), ColumnStart(worldZ))), Dimension(dimension) {}

int32_t ComplexFilter::GetHashCode() const {
    // Halves of 32 and 16 give 48, and 48 * 397 = 19056 is then mixed with the dimension. Swapped
    // halves share a hash.
    uint32_t halves = static_cast<uint32_t>(Filter) ^ static_cast<uint32_t>(Filter >> 32);
    return static_cast<int32_t>((halves * 397) ^ Dimension);
}

void WorldChangesRepository::Update(DimensionType dimension, Blocks blocks, Items items) {
    // Without any position there is no column to derive, so the stored changes stay.
    if (blocks.empty() && items.empty()) return;
    // The first entry decides the column for all, so the caller must pass changes of one column
    // only.
    Vector3i first = blocks.empty() ? items.begin()->second.first : blocks.begin()->first;
    Replace(ColumnOf(first, dimension), {std::move(blocks), std::move(items)});
}

WorldChagesData WorldChangesRepository::Replace(const ComplexFilter& column, WorldChagesData changes) {
    std::lock_guard lock(_lockObj);
    // An unknown column is created empty first, so the caller then gets empty data back.
    return std::exchange(_changes[column], std::move(changes));
}

void WorldChangesRepository::SetBlock(Vector3i position, const MinigameBlock& reference, const MinigameBlock& current,
                                      DimensionType dimension) {
    std::lock_guard lock(_lockObj);
    Blocks& blocks = _changes[ColumnOf(position, dimension)].Blocks;
    // The reference of the first change is kept. Later calls update only the current block.
    auto [found, added] = blocks.try_emplace(position, BlockState{reference, current});
    if (added) return;
    BlockState& state = found->second;
    // Replaces the tile entity too, so an old one does not outlive its block. Without block data
    // only the tile entity changes.
    if (current.BlockData) state.CurrentBlock = current;
    if (current.TileEntityData) state.CurrentBlock.TileEntityData = current.TileEntityData;
    // A block back in its generated state is no longer a change. Positions do not count in this
    // comparison, and a missing reference never equals a block.
    if (state.ReferenceBlock == state.CurrentBlock) blocks.erase(found);
}

void WorldChangesRepository::AddDrop(Vector3i position, const Guid& guid, const MinigameItem& item,
                                     const ComplexFilter& column) {
    std::lock_guard lock(_lockObj);
    // Only this column is searched for the guid, and an item already there stays untouched.
    if (!_changes[column].Items.try_emplace(guid, position, item).second)
        throw ArgumentError("The item " + guid.ToString() + " lies there already");
}

bool WorldChangesRepository::RemoveDrop(const Guid& guid) {
    std::lock_guard lock(_lockObj);
    // The guid does not tell the column, so the columns are searched until one has it.
    for (auto& [column, changes] : _changes)
        if (changes.Items.erase(guid) > 0) return true;
    return false;
}

bool WorldChangesRepository::TryGetItem(const Guid& guid, Drop& drop) const {
    drop = {};
    std::lock_guard lock(_lockObj);
    for (const auto& [column, changes] : _changes) {
        auto found = changes.Items.find(guid);
        if (found == changes.Items.end()) continue;
        drop = found->second;
        return true;
    }
    return false;
}

bool WorldChangesRepository::ContainsBlock(Vector3i position, DimensionType dimension, MinigameBlock& block) const {
    block = {};
    std::lock_guard lock(_lockObj);
    // Uses find because the subscript operator would add a column for a mere question.
    auto column = _changes.find(ColumnOf(position, dimension));
    if (column == _changes.end()) return false;
    auto found = column->second.Blocks.find(position);
    if (found == column->second.Blocks.end()) return false;
    block = found->second.CurrentBlock;
    return true;
}

}  // namespace Vantor::Orbweave
