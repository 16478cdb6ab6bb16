#include <fmt/format.h>
#include <malloc.h>

#include "common/Utils.h"
#include "common/helpers/Helper.h"
#include "frame/DebugVantor.h"
#include "shared/util/EnumNames.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

static std::string Logged(std::string line) {
    DebugVantor::Log(line);
    return line;
}

std::string Helper::ShowHeightmap(const Chunk& chunk, const std::string& custom) {
    return Logged(fmt::format("{}  Hash {}, pos {}, chunk heighmap [{}]", custom, std::hash<const Chunk*>()(&chunk),
                              chunk.WorldPos().ToString(), fmt::join(chunk.HeightMap, ",")));
}

std::string Helper::ShowHeightmap(std::span<const int32_t> heightmap, Chunk2i pos, const std::string& custom) {
    return Logged(
        fmt::format("{}  Chunk pos {}, chunk heighmap [{}]", custom, pos.ToString(), fmt::join(heightmap, ",")));
}

}  // namespace Vantor::Cubora
