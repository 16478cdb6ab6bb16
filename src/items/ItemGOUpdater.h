#pragma once

#include <utility>
#include <vector>

#include "engine/core/Component.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class ItemGO;

// Updates all views of items from one place. The game's scene has one.
class ItemGOUpdater : public Engine::Component {
public:
    // Those that are out of their pool.
    static inline std::vector<ItemGO*> ActiveItems;

    void OnCreate() override { ActiveItems.clear(); }
    void OnUpdate() override;

private:
    // Of the things that lie on one spot only one casts a shadow. Those of a heap would be black together.
    void ShareShadows();

    std::vector<std::pair<Orbweave::Vector3i, ItemGO*>> _spots;
};

}  // namespace Vantor::Cubora
