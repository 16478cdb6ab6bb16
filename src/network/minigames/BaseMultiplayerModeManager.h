#pragma once
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// What a server minigame, or watching one, adds to the world.
class BaseMultiplayerModeManager {
public:
    virtual ~BaseMultiplayerModeManager() = default;

    // The column's light waits until the manager has brought it up to date.
    virtual void Subscribe(Chunk2i chunkPos) = 0;
};

}  // namespace Vantor::Cubora
