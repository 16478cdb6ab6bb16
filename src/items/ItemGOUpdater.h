#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

class ItemGO;

// Updates all views of items from one place. The game's scene has one.
class ItemGOUpdater : public Engine::Component {
public:
    // Those that are out of their pool.
    static inline std::vector<ItemGO*> ActiveItems;

    void OnCreate() override { ActiveItems.clear(); }
    void OnUpdate() override;
};

}  // namespace Vantor::Cubora
