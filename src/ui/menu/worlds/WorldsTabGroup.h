#pragma once
#include "engine/core/Component.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "shared/types/SharedWorldSortType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The bar of the catalogue's categories, with arrows that hint at more to either side.
class WorldsTabGroup : public Engine::Component {
public:
    Engine::Event<SharedWorldSortType> TabSelected;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Raises the event also for the tab that is chosen already; nothing without such a tab.
    void SelectTab(SharedWorldSortType sortType);
    void SetState(bool shown) { GetObject().SetActive(shown); }
    // Scrolls to the start.
    void Reset();

private:
    struct WorldsTab {
        SharedWorldSortType sortType = Orbweave::SharedWorldSortType::None;
        Engine::Ref<Engine::Toggle> toggle;

        void Fields(Engine::FieldList& fields) { fields("sortType", sortType)("toggle", toggle); }
    };

    void ShowArrows(Engine::Vector2 position);

    Engine::Ref<Engine::SceneObject> _leftArrow, _rightArrow;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    std::vector<WorldsTab> _tabs;
};

}  // namespace Vantor::Cubora
