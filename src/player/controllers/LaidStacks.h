#pragma once
#include <memory>
#include <vector>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

class Item;

// What lies on the station of an open panel has left the backpack. The player's record still counts it, since a kill
// leaves nobody to give it back.
struct LaidStacks {
    static inline Engine::Event<std::vector<std::shared_ptr<const Item>>&> Collect;
};

}  // namespace Vantor::Cubora
