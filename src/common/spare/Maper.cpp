/*
 * Appends one tile id's twelve table numbers to a text file, as a C# array of six vectors.
 */
#include "common/spare/Maper.h"

#include <fmt/format.h>

#include <fstream>

#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"
#include "world/tables/TileMap.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Maper);

void Maper::Fields(Engine::FieldList& fields) {
    fields("ItemId", _itemId)("Order", _order);
}

void Maper::Convert() const {
    constexpr size_t BytesPerTileId = 12;
    // Twelve numbers in a row belong to each id: id 2 reads 24 to 35. A negative id wraps to a
    // huge index, which at refuses too.
    auto at = [this](size_t i) {
        return TileMap::tile_map_array_new_32().at(static_cast<size_t>(_order) * BytesPerTileId + i);
    };
    const std::string line = fmt::format(
        "private static readonly Vector2i[] {12}High ={{new Vector2i({0}, {1}), new Vector2i({2}, {3}), "
        "new Vector2i({4}, {5}),new Vector2i({6}, {7}), new Vector2i({8}, {9}), new Vector2i({10}, {11})}};",
        at(0), at(1), at(2), at(3), at(4), at(5), at(6), at(7), at(8), at(9), at(10), at(11), _itemId);
    const std::string path = Engine::Folders::Cache() + "/Map.txt";
    // The flush in endl makes a failed write show in the stream before it is tested.
    if (!(std::ofstream(path, std::ios::app) << line << std::endl)) throw std::runtime_error("Can't write " + path);
}

}  // namespace Vantor::Cubora
