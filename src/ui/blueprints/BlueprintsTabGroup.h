#pragma once
#include "network/webapi/IRESTApiRequest.h"
#include "ui/blueprints/BlueprintTab.h"
#include "ui/widgets/TabStrip.h"

namespace Vantor::Cubora {

// The tabs of the blueprint catalogue: the server's categories, then the player's own blueprints and the search.
class BlueprintsTabGroup : public TabStrip {
public:
    Engine::Event<const std::string&> TabSelected;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnDestroy() override { CancelRequest(); }

    // Asks the server for its categories, and then chooses a tab.
    void CreateTabs();
    // Whether the server's have come.
    bool TabsInitialized() const { return _tabsInitialized; }
    void CancelRequest();

    // The server's first; without any, that of the player's own.
    void SelectFirstTab() { _tabs.front()->Select(); }
    // Nothing happens without such a tab.
    void SelectTab(const std::string& category);

private:
    void Join(BlueprintTab& tab);
    void OnCategories(std::vector<BlueprintCategory> categories);
    void OnFailed(int status);

    Engine::Ref<Engine::Transform> _tabsParent;
    Engine::Ref<Engine::ToggleGroup> _toggleGroup;
    Engine::Ref<BlueprintTab> _localBlueprintsTab, _searchBlueprintsTab, _blueprintTabTemplate;

    std::vector<Engine::Ref<BlueprintTab>> _tabs;  // as they stand
    bool _tabsInitialized = false;
    ApiRequest _categoryRequest;
};

}  // namespace Vantor::Cubora
