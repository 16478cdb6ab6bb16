#pragma once

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

// What follows the writing of one cell.
struct CellWrite {
    // Light and meshes follow. Where a light goes out they do in any case.
    bool Render = false;
    // Not at once, but together with all other changes of this frame.
    bool Deferred = false;
    // The world announces the change; only for cells written through a BlockDataPosition.
    bool Announce = false;
    // The lowest collider of the column is looked for, not the highest.
    bool Reverse = false;
};

// How a change of cells is announced.
struct ChangeNotice {
    // It counts among the changes of the world.
    bool Considered = true;
};

// What follows the writing of a batch.
struct BatchWrite {
    bool Announce = true;
    bool Considered = true;
};

struct SaveMode {
    bool Forced = false;
    bool ShowLoadingScreen = false;
    const Orbweave::Chunk2i* Only = nullptr;  // one column instead of all
};

}  // namespace Vantor::Cubora
