#include "ui/menu/worlds/WorldsTabGroup.h"

#include <algorithm>

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldsTabGroup);

void WorldsTabGroup::Fields(Engine::FieldList& fields) {
    TabStrip::Fields(fields);
    fields("tabs", _tabs);
}

void WorldsTabGroup::OnCreate() {
    for (const WorldsTab& tab : _tabs) {
        tab.toggle->valueChanged.Add(this, [this, sortType = tab.sortType](bool on) {
            if (on) TabSelected.Raise(sortType);
        });
    }
    TabStrip::OnCreate();
}

void WorldsTabGroup::SelectTab(SharedWorldSortType sortType) {
    auto tab = std::ranges::find(_tabs, sortType, &WorldsTab::sortType);
    if (tab == _tabs.end()) return;
    // The first half of the bar is in sight at its start, the second at its end.
    GetComponent<Engine::ScrollView>()->SetHorizontalPosition(tab - _tabs.begin() > std::ssize(_tabs) / 2 ? 1 : 0);
    tab->toggle->IsOn() ? TabSelected.Raise(sortType) : tab->toggle->SetOn(true);
}

}  // namespace Vantor::Cubora
