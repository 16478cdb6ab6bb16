/*
 * Changes the cells of a column and keeps in step what is derived from them: section flags, height
 * maps, light and meshes. A single write goes from SetBlock through ExchangeCell, which stores the
 * cell, to the height maps and then to light and meshes, at once or by dirty bits. UpdateBuffer
 * takes the same path for many cells but gathers the touched sections until Flush. Heights are
 * searched in the stored cells, so they are recalculated after the cell was written.
 */
#include "world/storage/Chunk.h"

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/DimensionType.h"
#include "world/blocks/BlockSet.h"
#include "world/generation/Biome.h"
#include "world/processes/EvolutionManager.h"
#include "world/render/IMeshBuilderUpdater.h"
#include "world/storage/Chunklet.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

namespace {

constexpr int SectionHeight = Chunklet::SIZE_Y;

int Load(const int32_t& height) {
    // Entries are plain integers, read and written atomically one by one. Relaxed order promises
    // nothing about the cells: a reader may see a new height before the block that caused it. The
    // cast is there because the reference wants a non-const object; nothing is written.
    return std::atomic_ref(const_cast<int32_t&>(height)).load(std::memory_order_relaxed);
}
void Store(int32_t& height, int value) {
    std::atomic_ref(height).store(value, std::memory_order_relaxed);
}

bool IsLiquid(const BlockData& cell) {
    return cell.ItemId() == ItemId::Flowing_Water || cell.ItemId() == ItemId::Flowing_Lava;
}
bool IsCollider(const BlockData& cell) {
    return BlockOf(cell).IsCollider();
}

// Calls visit(side, section) for the cell's section and those whose faces touch the cell; for one of this chunk, side
// is Sides.
template <class Visit>
void ForTouchedSections(Vector3i cell, Visit visit) {
    // Cell (15, 16, 3) is in row 0 of section 1: it visits section 1 here, section 1 of the right
    // chunk and section 0 here.
    int section = cell.y / SectionHeight, row = cell.y % SectionHeight;
    visit(Chunk::Sides, section);
    if (cell.x == Chunk::SIZE_X - 1) visit(Chunk::Right, section);
    if (cell.x == 0) visit(Chunk::Left, section);
    if (cell.z == Chunk::SIZE_Z - 1) visit(Chunk::Forward, section);
    if (cell.z == 0) visit(Chunk::Back, section);
    if (row == SectionHeight - 1 && section < Chunk::CHUNKLET_COUNT - 1) visit(Chunk::Sides, section + 1);
    if (row == 0 && section > 0) visit(Chunk::Sides, section - 1);
}

}  // namespace

// --- Cells

BlockData Chunk::GetBlock(Vector3i position) const {
    return IsInRange(position) ? LoadCell(_blocks[Utils::ToIndex(position)]) : BlockDatas::VoidBlock;
}

void Chunk::SetBlock(Vector3i position, const BlockData& blockData, CellWrite how) {
    WorldVersion++;
    // Called for its bounds check, which throws from y = 128 upwards. Just below the bottom, at -1
    // to -15, the division gives section 0, and the range check then drops the write silently.
    GetChunklet(position.y);
    if (!IsInRange(position)) return;
    const BlockData old = ExchangeCell(position, blockData);
    if (how.Reverse)
        RecalcNewHeightReverse(position, blockData);
    else
        RecalcNewHeight(position, blockData);
    // A block that gave more light than its successor has to be followed up even without
    // rendering, or its light would stay. Replacing light level 14 by 0 gets here, 0 by 14 only
    // with Render.
    if (how.Render || BlockOf(old).LightLevel() > BlockOf(blockData).LightLevel())
        BlockChanged(position, old, how.Render, how.Deferred);
    SetIsChanged(true);
}

BlockData Chunk::ExchangeCell(Vector3i position, const BlockData& blockData) {
    EndDiffs(position);
    NoteSpecialBlock(position, blockData);
    BlockData& cell = _blocks[Utils::ToIndex(position)];
    const BlockData old = LoadCell(cell);
    {
        // Whoever copies all cells under this lock gets none that is half written. Readers of
        // single cells don't take it and rely on LoadCell.
        std::lock_guard lock(SyncBlocks);
        StoreCell(cell, blockData);
    }
    TellOthers(position, old);
    return old;
}

// Random ticks pass over a section until one of its blocks needs them.
void Chunk::NoteSpecialBlock(Vector3i position, const BlockData& blockData) {
    Chunklet& section = GetChunklet(position.y);
    // The flags are only ever set here, so they may outlast the block that raised them. Once
    // CanEvolve is set, the test is spared.
    if (!section.CanEvolve && EvolutionManager::CanEvolve(blockData, this, position.x, position.y, position.z))
        section.CanEvolve = true;
    if (blockData.ItemId() == ItemId::Flowing_Lava) section.HasFlowingLava = true;
    if (blockData.ItemId() == ItemId::Fire) section.HasFire = true;
}

void Chunk::BlockChanged(Vector3i position, const BlockData& oldBlock, bool isPlayer, bool justSetDirtyFlag) {
    if (justSetDirtyFlag)
        MarkBlockChanged(position);
    else
        BlockChangedAtOnce(position, oldBlock, isPlayer);
}

void Chunk::BlockChangedAtOnce(Vector3i position, const BlockData& oldBlock, bool isPlayer) {
    SetLightDirty(position, oldBlock);
    ForTouchedSections(position, [&](int side, int section) {
        Chunk* chunk = side == Sides ? this : Neighbor(Side(side));
        if (chunk) chunk->RequestMesh(section, isPlayer);
    });
}

void Chunk::MarkBlockChanged(Vector3i position) {
    // Indexed by Side. Section 2 of the left chunk becomes bit 8 * 3 + 2 = 26, that of the right
    // chunk bit 18.
    static constexpr int ByteOfSide[] = {3, 2, 0, 1};  // left, right, forward, back
    ForTouchedSections(position, [&](int side, int section) {
        if (side == Sides)
            _dirtySelfChunklets |= uint8_t(1 << section);
        else if (Neighbor(Side(side)))
            _dirtySurroundChunklets |= 1u << (8 * ByteOfSide[side] + section);
    });
}

void Chunk::SetAllAsDirty(const UpdatedBlocks& blocks) {
    // The positions have to lie in this column, as nothing checks them further on.
    for (Vector3i position : blocks.WorldPositions) MarkBlockChanged(position - _worldPos.Pos);
}

void Chunk::RequestMesh(int section, bool isHighPriority) {
    if (IMeshBuilderUpdater* updater = _container.MeshUpdater())
        updater->AddChunkletToRender(this, section, isHighPriority);
}

// --- Many cells at once

Chunk::UpdateBuffer::UpdateBuffer(IServiceLocator& container) : _container(container) {
    // The whole batch counts as one write, ahead of its first cell.
    WorldVersion++;
}

void Chunk::UpdateBuffer::SetBlock(Chunk& chunk, Vector3i worldPos, const BlockData& blockData, bool render) {
    // Flush goes by the value of the last call, so one buffer should be given the same value
    // throughout.
    _render = render;
    // Masking works for negative places too: -1 becomes 15. It also hides a wrong chunk, so the
    // caller has to pass the one that holds the position; only a bad height throws.
    Vector3i position(worldPos.x & 15, worldPos.y, worldPos.z & 15);
    if (!IsInRange(position)) throw std::out_of_range("worldPos: no cell of the chunk");
    const BlockData old = chunk.ExchangeCell(position, blockData);
    if (render) chunk.SetLightDirty(position, old);
    chunk.RecalcNewHeight(position, blockData);
    ForTouchedSections(
        position, [&](int side, int section) { Touch(side == Sides ? &chunk : chunk.Neighbor(Side(side)), section); });
}

void Chunk::UpdateBuffer::SetBlock(Chunk& chunk, std::span<const Vector3i> worldPos,
                                   std::span<const BlockData> blockData, bool render) {
    // There must be at least as many blocks as positions.
    for (size_t i = 0; i < worldPos.size(); i++) SetBlock(chunk, worldPos[i], blockData[i], render);
}

void Chunk::UpdateBuffer::Touch(Chunk* chunk, int section) {
    if (!chunk) return;
    Chunklet* chunklet = chunk->_chunklets[size_t(section)].get();
    if (std::find(_chunklets.begin(), _chunklets.end(), chunklet) == _chunklets.end()) _chunklets.push_back(chunklet);
}

void Chunk::UpdateBuffer::Flush() {
    for (Chunklet* chunklet : _chunklets) {
        if (_render) chunklet->Chunk.RequestMesh(chunklet->Index, false);
        // Neighbours of which only a face was touched are marked as well, and without rendering
        // too.
        chunklet->Chunk.SetIsChanged(true);
    }
}

// --- Heights and biomes

int Chunk::GetHeight(int x, int z, bool isReverse) const {
    return Load((isReverse ? HeightMapReverse : HeightMap).at(size_t(Utils::XzToIndex(x, z))));
}

int Chunk::GetLiquidHeight(int x, int z) const {
    return Load(LiquidHeightMap.at(size_t(Utils::XzToIndex(x, z))));
}

void Chunk::SetHeight(int x, int z, int height, bool isReverse) {
    int32_t& entry = (isReverse ? HeightMapReverse : HeightMap).at(size_t(Utils::XzToIndex(x, z)));
    int old = Load(entry);
    Store(entry, height);
    // A rescan is needed only if the column was at the maximum or reaches it now. With a maximum
    // of 70, a change from 50 to 60 is skipped, one from 70 to 60 isn't.
    if (!isReverse && std::max(old, height) >= GetMaxHeight()) UpdateMaxHeight();
}

void Chunk::UpdateMaxHeight() {
    // Starting from 0 keeps the -1 of empty columns out of the maximum.
    int highest = 0;
    for (const int32_t& height : HeightMap) highest = std::max(highest, Load(height));
    _maxHeight = highest;
}

void Chunk::RecalcNewHeight(Vector3i position, const BlockData& blockData) {
    auto highestBelow = [&](auto counts) {
        int y = position.y - 1;
        while (y >= 0 && !counts(GetBlock(position.x, y, position.z))) y--;
        return y;
    };
    // Taking away the collider at 64 with the next one at 60 gives 60, or -1 if there is none. A
    // change below the highest collider leaves the entry alone.
    int height = GetHeight(position.x, position.z);
    bool isCollider = IsCollider(blockData);
    if (height == position.y && !isCollider)
        SetHeight(position.x, position.z, highestBelow(IsCollider), false);
    else if (height < position.y && isCollider)
        SetHeight(position.x, position.z, position.y, false);

    int32_t& liquid = LiquidHeightMap[size_t(Utils::XzToIndex(position.x, position.z))];
    if (Load(liquid) == position.y && !IsLiquid(blockData))
        Store(liquid, highestBelow(IsLiquid));
    else if (Load(liquid) < position.y && IsLiquid(blockData))
        Store(liquid, position.y);
}

void Chunk::RecalcNewHeightReverse(Vector3i position, const BlockData& blockData) {
    int lowest = GetHeight(position.x, position.z, true);
    if (lowest == position.y && !IsCollider(blockData)) {
        // The mirror image: the search goes up and ends at 128 when no collider is left.
        int y = position.y + 1;
        while (y < SIZE_Y && !IsCollider(GetBlock(position.x, y, position.z))) y++;
        SetHeight(position.x, position.z, y, true);
    } else if (lowest > position.y && IsCollider(blockData)) {
        SetHeight(position.x, position.z, position.y, true);
    }
}

Orbweave::BiomeId Chunk::GetBiome(int x, int z) const {
    return Orbweave::BiomeId(Biomes.at(size_t(Utils::XzToIndex(x, z))));
}

void Chunk::SetBiomes(int x, int z, Orbweave::BiomeId biomeId) {
    bool isNether = _worldPos.Dimension == int16_t(DimensionType::Nether);
    // In the Nether the requested biome is ignored.
    Biomes.at(size_t(Utils::XzToIndex(x, z))) = uint8_t(isNether ? BiomeId::Hell : biomeId);
}

LightData Chunk::GetLightData(Vector3i position) const {
    return IsInRange(position) ? _lightProcessor.GetLightDataInner(Utils::ToIndex(position)) : LightData::Undefined;
}

// --- Items

void Chunk::AddItem(std::shared_ptr<DropableItem> item) {
    bool isNew = _chunkItems.Add(item);
    // An item that is already listed and points here changes nothing, so the column needn't be
    // saved for it.
    if (!isNew && item->Chunk == this) return;
    item->Chunk = this;
    SetIsChanged(true);
}

void Chunk::RemoveItem(const std::shared_ptr<DropableItem>& item) {
    if (_chunkItems.Remove(item)) SetIsChanged(true);
}

}  // namespace Vantor::Cubora
