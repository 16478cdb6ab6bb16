#pragma once
#include "native/NativePlugin.h"

namespace Vantor::NativePlugin {

// What the library knows of one column while a generation or light call runs.
struct Column {
    nChunk Record;
    uint8_t SkyStep;    // sky light lost from cell to cell
    uint8_t BlockStep;  // block light lost from cell to cell
};

// The column behind a slot, or null.
inline Column* ColumnOf(void** slot) {
    return slot ? static_cast<Column*>(*slot) : nullptr;
}

// The column `dx` and `dz` columns away, or null when it has no record now. Found by position: the handles in a record
// tell only of the neighbours whose records were made before it.
Column* NeighbourOf(const Column& column, int dx, int dz);

}  // namespace Vantor::NativePlugin
