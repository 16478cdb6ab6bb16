/*
 * Writes block templates, levelled ground, fences and ways into chunks. A template is centred on
 * the chunk and goes through the world cell by cell, and blocks that need a tile entity are
 * registered right after they are set. The other builders work in the chunk's own coordinates;
 * fences also look up their neighbours through the world, so that both sides of a joint are
 * updated.
 */
#include "player/spare/BuilderTool.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int ChunkMiddle = Chunk::SIZE_X / 2;

// The two cells in the middle of a side that is long enough.
constexpr bool IsGateRow(int coordinate, int end) {
    // With end 16 these are 7 and 8, and with end 3 there are none.
    return end > 3 && (coordinate == end / 2 || coordinate == end / 2 - 1);
}

struct WaySpan {
    int first, end;
};

// Gives the half-open range that a way covers on one axis. Leading up, it runs from the start to
// the chunk's edge; leading down, from 0 to start + width, but not past the middle. Across its
// direction it is just width cells, cut at the edge: start 7 and width 2 give cells 7 and 8.
// SIZE_X bounds both axes, which relies on a square chunk.
WaySpan SpanOfWay(int start, int width, bool leadsUp, bool leadsDown) {
    if (leadsUp) return {start, Chunk::SIZE_X};
    if (leadsDown || start == 0) return {0, std::clamp(start + width, 0, ChunkMiddle)};
    return {start, std::min(start + width, Chunk::SIZE_X)};
}

}  // namespace

void BuilderTool::ProccessBuilingBlocks(const Template& data, Chunk* chunk, int height,
                                        const std::function<void(BuildResult)>& onComplete) {
    BuildResult result = BuildResult::GivenChunkIsNull;
    if (chunk) {
        const Vector3i startPos = Vector3i(ChunkMiddle, height, ChunkMiddle) + chunk->WorldPos().Pos;
        // The order matters: data[0][0] may be read only after both emptiness checks have passed.
        const bool fits =
            !data.empty() && !data[0].empty() && data.size() <= Chunk::SIZE_X && data[0][0].size() <= Chunk::SIZE_Z;
        result = fits ? ProccessBuilings(data, startPos) : BuildResult::GivenDataIsNull;
    }
    if (onComplete) onComplete(result);
}

// Stops at the first cell without a chunk or at a standard exception. Blocks set before that stay,
// so a failed build can leave part of the structure behind.
BuildResult BuilderTool::ProccessBuilings(const Template& data, Vector3i startPos) try {
    for (int i = 0; i < std::ssize(data); i++) {
        for (int j = 0; j < std::ssize(data[i]); j++) {
            const std::vector<BlockData>& row = data[i][j];
            // Half the size is taken off to centre the template: 5 slices get the x offsets -2 to
            // 2, and 4 get -2 to 1. Each row is centred in z by its own length, while y grows
            // upward from the start.
            const Vector3i first = startPos + Vector3i(i - int(data.size() / 2), j, -int(row.size() / 2));
            for (int k = 0; k < std::ssize(row); k++) {
                const auto position = _container.World()->GetBlockDataPosition(first + Vector3i::Forward * k, false);
                if (!position.Chunk) return BuildResult::ExeptionFromBuild;
                const ItemId wanted = row[k].ItemId(), present = position.BlockData().ItemId();
                // Only item ids are compared, so a cell with the same id keeps its decor and its
                // other data. Leaves also stay where the template asks for air.
                if (wanted != present && !(wanted == ItemId::Air && present == ItemId::Leaves))
                    RegisterAndSet(row[k], position);
            }
        }
    }
    return BuildResult::SuccessfulyBuilded;
} catch (const std::exception&) {
    return BuildResult::ExeptionFromBuild;
}

void BuilderTool::RegisterAndSet(const BlockData& block, const BlockDataPosition& position) {
    // The managers make their tile entities for the cell that stands there.
    position.SetBlock(block);
    Register(block, position.WorldPos);
}

void BuilderTool::Register(const BlockData& block, Vector3i position) {
    const ItemId id = block.ItemId();
    const uint8_t decor = block.DecorId();
    // Looked up only when called, because the manager is required to exist and blocks outside the
    // two lists below never ask for one.
    auto manager = [&]() -> auto& {
        return Engine::Need(_container.TileEntityManager()->GetTileEntityManager(id));
    };
    if (Is::DoorType(id) || id == ItemId::Bed) {
        manager().RegisterEntity(position, "");
    } else if (Is::OneOf(id, ItemId::Furnace, ItemId::Monster_Spawner, ItemId::Enchantment_Table, ItemId::Chest,
                         ItemId::Anvil, ItemId::Crafting_Table, ItemId::Dropper, ItemId::Dispenser,
                         ItemId::Brewing_stand, ItemId::Hopper, ItemId::Torch)) {
        manager().RegisterEntity(position, _container.LocalizationController()->GetDescription(id, decor, false));
    }
}

// With heights 60 and 70, layers 58 to 60 are filled and 61 to 69 are cleared. Filling replaces
// only cells that aren't colliders, and a ground block of Void leaves the lower layers as they
// are.
void BuilderTool::AlignArea(Chunk& chunk, int startHeight, int endHeight, const BlockData& groundBlock) {
    for (int x = 0; x < Chunk::SIZE_X; x++) {
        for (int y = std::max(startHeight - 2, 0); y < std::min(endHeight, Chunk::SIZE_Y); y++) {
            for (int z = 0; z < Chunk::SIZE_Z; z++) {
                const BlockData cell = chunk.GetBlock(x, y, z);
                if (y > startHeight) {
                    if (cell.ItemId() != ItemId::Air) chunk.SetBlock({x, y, z}, BlockDatas::AirBlock);
                } else if (!BlockOf(cell).IsCollider() && groundBlock.ItemId() != ItemId::Void) {
                    chunk.SetBlock({x, y, z}, groundBlock);
                }
            }
        }
    }
}

void BuilderTool::BuildFence(Chunk& chunk, int y, int minX, int minZ, int maxX, int maxZ, bool withGates) const {
    for (int x = minX; x < maxX; x++) {
        for (int z = minZ; z < maxZ; z++) {
            const Vector3i place(x, y, z);
            const BlockData cell = chunk.GetBlock(place);
            if (BlockOf(cell).IsCollider() || cell.ItemId() == ItemId::Void) continue;
            // A wall from x 0 to 16 that is one cell deep, with maxZ 1, gets its gates at x 7 and
            // 8; the short side adds none.
            const bool isGate = withGates && (IsGateRow(x, maxX) || IsGateRow(z, maxZ));
            // Each new piece joins those already placed, and Joined also updates them, so earlier
            // cells needn't be visited again.
            chunk.SetBlock(place, Joined(place + chunk.WorldPos().Pos, isGate));
        }
    }
}

// Collects the sides that have something to join into one byte. Despite being const it changes the
// world, as neighbouring fences and walls get the side facing back added to theirs. The new block
// itself is only returned, and the caller has to set it.
BlockData BuilderTool::Joined(Vector3i worldPos, bool isGate) const {
    uint8_t joined = 0;
    Direction lastSide = Direction::South;
    for (const BlockDataPosition& side : _container.World()->GetBlocksAroundCurrent(worldPos)) {
        const BlockData neighbour = side.BlockData();
        const ItemId id = neighbour.ItemId();
        // Fences join gates, fences and walls; a gate accepts the wider group that FenceWallPane
        // covers.
        if (id != ItemId::Oak_fence_gate && !(isGate ? Is::FenceWallPane(id) : Is::FenceWall(id))) continue;
        joined = BlockHelper::AddDirectionToByte(joined, worldPos, side.WorldPos);
        lastSide = BlockHelper::GetDirectionToBlock(worldPos, side.WorldPos, false);
        if (!Is::FenceWall(id)) continue;
        const uint8_t back = BlockHelper::AddDirectionToByte(neighbour.AdditionalData(), side.WorldPos, worldPos);
        side.SetBlock(BlockData({.ItemId = id, .DecorId = neighbour.DecorId(), .AdditionalData = back}));
    }
    // A gate stands at a right angle to the last neighbour it joined, or to South if it found
    // none.
    const Direction face = isGate ? BlockHelper::GetPlus90Direction(lastSide) : Direction::South;
    return BlockData({.ItemId = isGate ? ItemId::Oak_fence_gate : ItemId::Oak_Fence,
                      .Height = 1,
                      .Width = 1,
                      .Face = face,
                      .Overlay = face,
                      .AdditionalData = joined});
}

// Lays a single layer at the start's y, and does nothing if the start lies outside the chunk. East
// and North lead up their axis, West and South down it.
void BuilderTool::BuildWay(Chunk& chunk, Vector3i startPosition, Direction dir, int width, const BlockData& wayBlock) {
    if (!Chunk::IsInRange(startPosition)) return;
    const WaySpan xs = SpanOfWay(startPosition.x, width, dir == Direction::East, dir == Direction::West);
    const WaySpan zs = SpanOfWay(startPosition.z, width, dir == Direction::North, dir == Direction::South);
    for (int x = xs.first; x < xs.end; x++) {
        for (int z = zs.first; z < zs.end; z++) {
            const Vector3i place(x, startPosition.y, z);
            if (chunk.GetBlockId(place) != wayBlock.ItemId()) chunk.SetBlock(place, wayBlock);
        }
    }
}

}  // namespace Vantor::Cubora
