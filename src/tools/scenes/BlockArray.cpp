/*
 * Exports what was built in a flat world as text for a table. RunExport loads the world,
 * BuiltOnFlatLand collects the cells that differ from the untouched ground, and Text writes the
 * smallest box around them as nested lists.
 */
#include "tools/scenes/BlockArray.h"

#include <filesystem>
#include <fstream>

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "tools/commands/ToolWorld.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

std::pair<Vector3i, Vector3i> BlockArray::Bounds() const {
    // Needs at least one cell; Size and Text check for that before they call.
    Vector3i least = Cells.begin()->first, most = least;
    for (const auto& [cell, kind] : Cells) {
        least = {std::min(least.x, cell.x), std::min(least.y, cell.y), std::min(least.z, cell.z)};
        most = {std::max(most.x, cell.x), std::max(most.y, cell.y), std::max(most.z, cell.z)};
    }
    return {least, most};
}

Vector3i BlockArray::Size() const {
    if (Cells.empty()) return {};
    const auto [least, most] = Bounds();
    // Both corners belong to the box, so cells at x 3 and 5 make it 3 wide.
    return most - least + Vector3i(1, 1, 1);
}

std::string BlockArray::Text() const {
    if (Cells.empty()) return {};
    const auto [least, most] = Bounds();
    std::string text = "{";
    for (int x = least.x; x <= most.x; x++) {
        text += "{";
        for (int y = least.y; y <= most.y; y++) {
            text += "{";
            for (int z = least.z; z <= most.z; z++) {
                const auto cell = Cells.find(Vector3i(x, y, z));
                // Every place in the box is written, so that position alone tells the cell: stone
                // at z 0 and 2 gives "{{{ItemId.Stone,ItemId.Air,ItemId.Stone,},},}".
                text += "ItemId." + ToString(cell == Cells.end() ? ItemId::Air : cell->second) + ",";
            }
            text += "},";
        }
        text += "},";
    }
    return text + "}";
}

// Whether the cell is as flat worlds are made.
static bool IsFlatLand(int y, const BlockData& cell) {
    // Up to this height the four kinds of ground pass in any layer, so stone placed at y 3 isn't
    // taken as built, but at y 7 it is. A decor on a ground block makes it count as built.
    constexpr int Top = 6;
    if (y > Top) return cell.ItemId() == ItemId::Air;
    return cell.DecorId() == 0 &&
           Is::OneOf(cell.ItemId(), ItemId::Bedrock, ItemId::Stone, ItemId::Dirt, ItemId::Grass_Block);
}

BlockArray BlockArray::BuiltOnFlatLand() {
    BlockArray built;
    for (const Chunk* chunk : IServiceLocator::Current().World()->GetAllChunks())
        for (int x = 0; x < 16; x++)
            for (int z = 0; z < 16; z++)
                for (int y = 0; y < 128; y++)
                    if (const BlockData cell = chunk->GetBlock(x, y, z); !IsFlatLand(y, cell))
                        built.Cells[{chunk->WorldPos().Pos.x + x, y, chunk->WorldPos().Pos.z + z}] = cell.ItemId();
    return built;
}

void BlockArray::RunExport(const std::vector<std::string>& arguments) {
    const std::filesystem::path file = arguments[1];
    if (std::filesystem::exists(file)) throw std::runtime_error(file.string() + " is there already");
    const ToolWorld world(ToolWorld::IdFrom(arguments[0]));
    if (IServiceLocator::Current().GameData()->WorldData.WorldType != WorldType::Flat)
        throw std::runtime_error("This world isn't flat");
    const BlockArray built = BuiltOnFlatLand();
    if (built.Cells.empty()) throw std::runtime_error("Nothing stands in this world");
    const Vector3i size = built.Size();
    const std::string text = "[" + std::to_string(size.x) + ", " + std::to_string(size.y) + ", " +
                             std::to_string(size.z) + "]: " + built.Text();
    if (!(std::ofstream(file) << text << '\n').flush()) throw std::runtime_error("Can't write " + file.string());
    std::printf("%s holds %zu blocks\n", file.c_str(), built.Cells.size());
}

}  // namespace Vantor::Cubora
