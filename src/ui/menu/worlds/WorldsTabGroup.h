#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Toggle.h"
#include "shared/types/SharedWorldSortType.h"
#include "ui/widgets/TabStrip.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The bar of the catalogue's categories.
class WorldsTabGroup : public TabStrip {
public:
    Engine::Event<SharedWorldSortType> TabSelected;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Raises the event also for the tab that is chosen already; nothing without such a tab.
    void SelectTab(SharedWorldSortType sortType);

private:
    struct WorldsTab {
        SharedWorldSortType sortType = Orbweave::SharedWorldSortType::None;
        Engine::Ref<Engine::Toggle> toggle;

        void Fields(Engine::FieldList& fields) { fields("sortType", sortType)("toggle", toggle); }
    };

    std::vector<WorldsTab> _tabs;
};

}  // namespace Vantor::Cubora
