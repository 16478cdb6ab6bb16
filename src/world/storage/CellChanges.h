#pragma once
#include <optional>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {
using namespace Orbweave;

struct CellChange {
    Vector3iD Place;
    std::optional<BlockData> Before;  // it holds only where that kind of block stands; nothing: whatever does
    BlockData After;
};

// Cells that others in a hosted world changed.
namespace CellChanges {

// What isn't loaded is kept for its column.
void Write(const std::vector<CellChange>& changes);

}  // namespace CellChanges

}  // namespace Vantor::Cubora
