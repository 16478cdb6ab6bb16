/*
 * Builds the row of catalogue tabs and passes the choice of any of them on through one event,
 * TabSelected. The two fixed tabs join in OnCreate; CreateTabs fetches the categories once and
 * puts their tabs in front. Without a host or after a failure a tab is selected all the same.
 */
#include "ui/blueprints/BlueprintsTabGroup.h"

#include <algorithm>

#include "frame/texts/UIElement.h"
#include "network/webapi/RestApiClient.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintsTabGroup);

void BlueprintsTabGroup::Fields(Engine::FieldList& fields) {
    TabStrip::Fields(fields);
    fields("tabsParent", _tabsParent)("toggleGroup", _toggleGroup)("blueprintTabTemplate", _blueprintTabTemplate);
    fields("localBlueprintsTab", _localBlueprintsTab)("searchBlueprintsTab", _searchBlueprintsTab);
}

void BlueprintsTabGroup::OnCreate() {
    TabStrip::OnCreate();
    _tabs = {_localBlueprintsTab, _searchBlueprintsTab};
    for (const auto& tab : _tabs) Join(*tab);
}

// The shared toggle group ties the tabs together, and each tab's own event is forwarded to that of
// the group.
void BlueprintsTabGroup::Join(BlueprintTab& tab) {
    tab.SetToggleGroup(*_toggleGroup);
    tab.TabSelected.Add(this, TabSelected.Weak());
}

void BlueprintsTabGroup::CreateTabs() {
    if (_tabsInitialized) return;
    if (!RestApiClient::Instance().HasHost()) return SelectFirstTab();
    const Engine::Ref self(this);
    _categoryRequest = RestApiClient::Instance().RequestBlueprintsCategories(
        [self](int, const BlueprintCategoriesViewModel& answer) {
            if (self) self->OnCategories(answer.Categories);
        },
        [self](int status) {
            if (self) self->OnFailed(status);
        },
        false);
}

void BlueprintsTabGroup::OnCategories(std::vector<BlueprintCategory> categories) {
    std::ranges::stable_sort(categories, {}, &BlueprintCategory::SortingOrder);
    for (int place = 0; const BlueprintCategory& category : categories) {
        const Engine::Ref<BlueprintTab> tab = Engine::Instantiate(_blueprintTabTemplate, _tabsParent.Get());
        tab->GetTransform().SetSiblingIndex(place);
        tab->Init(category);
        Join(*tab);
        // Keeps _tabs in the order of the siblings: sorting orders 20 and 10 give 10 at place 0
        // and 20 at place 1, with the local tab moved to 2 and the search to 3.
        _tabs.insert(_tabs.begin() + place++, tab);
    }
    _tabsInitialized = true;
    Reset();
    SelectFirstTab();
}

void BlueprintsTabGroup::OnFailed(int status) {
    // A cancelled request is no failure to tell of. After a real one _tabsInitialized stays false,
    // so the next CreateTabs asks again.
    if (status == RestApiClient::AbortedErrorCode) return;
    Menus::ShowPopUp(UIElement::NotConnectedMessage);
    SelectFirstTab();
}

void BlueprintsTabGroup::CancelRequest() {
    const ApiRequest request = std::exchange(_categoryRequest, nullptr);
    if (request && request->IsUnderWay()) request->Cancel();
}

void BlueprintsTabGroup::SelectTab(const std::string& category) {
    const auto tab = std::ranges::find(_tabs, category, [](const auto& tab) { return tab->Category(); });
    if (tab != _tabs.end()) (*tab)->Select();
}

}  // namespace Vantor::Cubora
