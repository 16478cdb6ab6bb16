/*
 * Reads the list of worlds from the banners that are visible at the moment; the list must be open,
 * since the grid is used without a check.
 */
#include "menu/MenuTest.h"

#include "engine/ui/Text.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldBanner.h"

namespace Vantor::Cubora {

Engine::SceneObject* MenuTest::Banner(size_t index) {
    const auto banners = Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners();
    return index < banners.size() ? &banners[index]->GetObject() : nullptr;
}

std::vector<std::string> MenuTest::ListedNames() {
    std::vector<std::string> names;
    for (WorldBanner* banner : Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners()) {
        auto name = banner->GetTransform().Find("Name")->GetComponent<Engine::Text>();
        // The tile for a new world is listed as "+", whatever its label says.
        names.push_back(banner->IsCreateNew() ? "+" : name->GetText());
    }
    return names;
}

}  // namespace Vantor::Cubora
