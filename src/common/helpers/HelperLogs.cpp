/*
 * Builds lines about memory, blocks and heightmaps for debugging. Each method formats its text and
 * passes it through Logged, which writes it and hands it back to the caller.
 */
#include <fmt/format.h>
#include <malloc.h>

#include "common/Utils.h"
#include "common/helpers/Helper.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "shared/util/EnumNames.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

static std::string Logged(std::string line) {
    DebugVantor::Log(line);
    return line;
}

// Adds the bytes in use on the heap and those in blocks that malloc mapped on their own, as glibc
// counts the two apart.
std::string Helper::GetTotalMemory(const std::string& after) {
    const auto heap = mallinfo2();
    return Logged(fmt::format("Total memory {} : {}", after,
                              static_cast<float>(heap.uordblks + heap.hblkhd) * Constants::Bytes2Megabytes));
}

std::string Helper::LogBlocksInChunklet(const BlockDataPosition& data) {
    constexpr int SectionCells = 16 * 16 * 16;
    const Chunk& chunk = Engine::Need(data.Chunk);
    // Dividing first drops the height within the section: y = 37 gives 2 * 4096, so cells 8192 to
    // 12287 are read.
    const int first = data.InChunkPos.y / 16 * SectionCells;
    std::unordered_set<ItemId> seen;
    std::string line = "Blocks in chunklet: ";
    for (int cell = first; cell < first + SectionCells; cell++) {
        const ItemId id = chunk.GetBlockId(Utils::ToV3i(cell));
        // Names each kind once, in the order in which it is first met.
        if (seen.insert(id).second) line += ToString(id) + " ";
    }
    return Logged(line);
}

// The hash comes from the address, not the content, so it tells apart two living chunk objects
// with the same position.
std::string Helper::ShowHeightmap(const Chunk& chunk, const std::string& custom) {
    return Logged(fmt::format("{}  Hash {}, pos {}, chunk heighmap [{}]", custom, std::hash<const Chunk*>()(&chunk),
                              chunk.WorldPos().ToString(), fmt::join(chunk.HeightMap, ",")));
}

std::string Helper::ShowHeightmap(std::span<const int32_t> heightmap, Chunk2i pos, const std::string& custom) {
    return Logged(
        fmt::format("{}  Chunk pos {}, chunk heighmap [{}]", custom, pos.ToString(), fmt::join(heightmap, ",")));
}

}  // namespace Vantor::Cubora
