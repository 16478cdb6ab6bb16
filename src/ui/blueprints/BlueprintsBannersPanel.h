#pragma once
#include <map>
#include <set>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/ContentRecords.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class Blueprint;
class BlueprintBanner;
class BlueprintsTabGroup;

// The panel writes into it, so that the way back leads to the last tab.
struct BlueprintsPanelOptions : PanelOptions, SharedEditModel {};

// The catalogue of blueprints as a grid of banners: the player's own, or the server's page by page.
class BlueprintsBannersPanel : public Panel {
public:
    static constexpr int BannersPerRequest = 35;
    static constexpr size_t MinSearchStringLength = 3;

    BlueprintsBannersPanel() : Panel(PanelType::BlueprintsBannersPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

private:
    using Blueprints = std::vector<std::shared_ptr<Blueprint>>;

    bool ShowsOwn() const;
    bool Searches() const;
    void OnTabSelected(const std::string& category);
    void ProcessSearchField(std::string search);
    void StartListing(const std::string& search);
    void OnScrollValueChanged();
    // Until the grid is scrolled to its end.
    float RemainingDistance() const;

    void GetBlueprints();
    Blueprints OwnBlueprintsNamed(const std::string& part);
    // Tells the player, of each once a game.
    void TellOfUnreadable(const std::vector<std::string>& paths);
    void RequestPage();
    void CancelRequest();
    void OnPageReceived(Blueprints page);
    void OnPageFailed(int status);
    void ProcessSearch(const Blueprints& found);

    void CreateBanners(const Blueprints& blueprints);
    void ClearBanners();
    void CheckCreateButton();

    Engine::Ref<Engine::GridLayout> _grid;
    Engine::Ref<Engine::ScrollView> _scroll;
    Engine::Ref<BlueprintsTabGroup> _tabGroup;
    Engine::Ref<Engine::TextField> _searchField;
    Engine::Ref<Engine::SceneObject> _magnifier;
    Engine::Ref<Engine::Button> _createBannerButton, _createNewBlueprintButton, _eraseButton, _backButton;

    std::shared_ptr<BlueprintsPanelOptions> _filter;  // null while closed
    std::map<std::string, Engine::Ref<BlueprintBanner>> _banners;
    std::set<std::string> _knownUnreadable;
    ApiRequest _request;
    int _requestNumber = 0;  // answers to earlier ones are dropped
};

}  // namespace Vantor::Cubora
