#pragma once
#include <vector>

namespace Vantor::Cubora {

class ItemGO;

// Updates all views of items from one place.
class ItemGOUpdater {
public:
    // Those that are out of their pool.
    static inline std::vector<ItemGO*> ActiveItems;
};

}  // namespace Vantor::Cubora
