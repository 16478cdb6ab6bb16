#pragma once
#include <unordered_set>

namespace Vantor::Cubora {

class EntityGo;

// Updates all views of entities from one place.
class EntityGOUpdater {
public:
    // Those that are out of their pool.
    static inline std::unordered_set<EntityGo*> ActiveItems;
};

}  // namespace Vantor::Cubora
