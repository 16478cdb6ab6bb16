#pragma once
#include <map>
#include <string>
#include <vector>

#include "blueprints/CellBox.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Blocks that a developer built, as the nested array of their kinds that the tables of trees and buildings are made of:
// by x, y and z, in the smallest box around them.
struct BlockArray {
    std::map<Vector3i, ItemId, CellBox::Order> Cells;

    Vector3i Size() const;
    // "{{{ItemId.Stone,},},}"; empty without a block.
    std::string Text() const;

    // All that was built in a flat world, as far as it is loaded; a hole in its ground is air.
    static BlockArray BuiltOnFlatLand();

    // The developers' command: such a world, and a file.
    static void RunExport(const std::vector<std::string>& arguments);

private:
    // Both corners are part of it.
    std::pair<Vector3i, Vector3i> Bounds() const;
};

}  // namespace Vantor::Cubora
