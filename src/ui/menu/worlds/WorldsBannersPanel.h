#pragma once
#include <optional>

#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "network/webapi/records/SettingsRecords.h"
#include "shared/types/SharedWorldSortType.h"
#include "ui/Panel.h"
#include "ui/menu/worlds/WorldsPanelOptions.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

class InfiniteGridAdapter;
class IRESTApiRequest;
class WorldBanner;
class WorldsTabGroup;

// Worlds as a grid of banners: the player's own, the downloaded ones, or the catalogue page by page.
class WorldsBannersPanel : public Panel {
public:
    static constexpr int BannersPerRequest = 35;
    static constexpr size_t MinMultiplayerSearchStringLength = 3, MinSingleplayerSearchStringLength = 1;
    static constexpr float RequestOnlineTimeout = 60;  // seconds between two counts of the players

    WorldsBannersPanel() : Panel(PanelType::WorldsBannersPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnLateUpdate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

private:
    using Category = SharedWorldSortType;

    // None for the player's own worlds, and for a name that is no category.
    Category GetCategory() const;
    bool ShowsOwnWorlds() const { return _filter->SharedWorlds.Category.empty(); }
    bool ShowsCatalogue() const;
    bool IsSingleplayer() const { return _filter->GameMode == GameMode::Singleplayer; }
    GameType NewWorldType() const;
    void ShowHeader();
    void OnTabSelected(Category sortType);

    void ProcessSearchField(std::string search);
    void ShowSearch(const std::string& search);

    void GetWorlds();
    DataCache::Worlds FindOwnWorlds() const;
    void RequestPage();
    void OnPageReceived(const DataCache::Worlds& worlds, int statusCode);
    void OnPageFailed(int statusCode);
    bool FallBackToDownloads();
    void CancelRequest();

    void CreateBanners(DataCache::Worlds worlds);
    void ClearBanners();
    void OnBannerUpdated(WorldBanner& banner, const std::shared_ptr<GameData>& gameData, int index);

    Engine::Routine RequestOnline();
    void ShowOnline(WorldBanner& banner) const;

    Engine::Ref<Engine::TextField> _searchField;
    Engine::Ref<Engine::Button> _createNewWorldButton, _eraseButton;
    Engine::Ref<WorldsTabGroup> _worldsTabGroup;
    Engine::Ref<Engine::SceneObject> _magnifier;
    Engine::Ref<Engine::Text> _header;
    Engine::Ref<InfiniteGridAdapter> _infiniteGridAdapter;

    std::shared_ptr<WorldsPanelOptions> _filter;  // null while closed
    std::shared_ptr<IRESTApiRequest> _request;
    int _requestNumber = 0;  // answers to earlier ones are dropped
    Engine::Routine _requestOnlineTask;
    std::optional<MultiplayerOnlineViewModel> _onlineData;
    int _expectedBannersOnScrollUpdate = 0;  // with so many, the last one asks for the next page
    bool _tabSelectedOnOpen = false;         // allows one fall back to the downloads
};

}  // namespace Vantor::Cubora
