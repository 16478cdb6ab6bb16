/*
 * Fills a grid with world banners from the player's own worlds, the downloaded copies or the
 * online catalogue. The choice lies in _filter, which the tabs and the search field rewrite before
 * they clear the grid and call GetWorlds. Local worlds are added at once, while catalogue pages
 * arrive in callbacks that count only if their number still equals _requestNumber. An update of
 * the last banner asks for the next page, and in multiplayer a routine refreshes the player
 * counts. _filter exists only from Open to Close, and the category helpers read it unchecked.
 */
#include "ui/menu/worlds/WorldsBannersPanel.h"

#include <algorithm>

#include "common/PathHelper.h"
#include "common/WholeNumber.h"
#include "engine/text/Language.h"
#include "engine/text/RichText.h"
#include "engine/text/UpperCase.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/webapi/RestApiClient.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldBanner.h"
#include "ui/menu/worlds/WorldCatalogue.h"
#include "ui/menu/worlds/WorldSettingsPanel.h"
#include "ui/menu/worlds/WorldsTabGroup.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldsBannersPanel);

void WorldsBannersPanel::Fields(Engine::FieldList& fields) {
    fields("searchField", _searchField)("eraseButton", _eraseButton)("magnifier", _magnifier)("header", _header);
    fields("createNewWorldButton", _createNewWorldButton)("worldsTabGroup", _worldsTabGroup);
    fields("infiniteGridAdapter", _infiniteGridAdapter);
}

void WorldsBannersPanel::OnCreate() {
    // The type is worked out at the click, not here, because _filter is still null when the panel
    // is created.
    _createNewWorldButton->clicked.Add(this, [this] { WorldSettingsPanel::ShowToCreate(NewWorldType()); });
    _eraseButton->clicked.Add(this, [this] { ProcessSearchField(""); });
    _worldsTabGroup->TabSelected.Add(this, &WorldsBannersPanel::OnTabSelected);
    _infiniteGridAdapter->BannerUpdated.Add(this, &WorldsBannersPanel::OnBannerUpdated);
}

void WorldsBannersPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    _filter = Options<WorldsPanelOptions>();
    // Without such options the defaults apply, so that the helpers called from here on can read
    // _filter.
    if (!_filter) _filter = std::make_shared<WorldsPanelOptions>();
    // Both handlers read _filter, which is null while the panel is closed, hence the owner
    // WhileOpen() instead of this.
    _searchField->endEdit.Add(WhileOpen(), [this](const std::string& text) { ProcessSearchField(text); });
    // Only the player's own worlds are searched while typing. The other lists wait for the end of
    // the edit, so the catalogue is not asked once per letter.
    _searchField->valueChanged.Add(WhileOpen(), [this](const std::string& text) {
        if (ShowsOwnWorlds()) ProcessSearchField(text);
    });
    ShowHeader();
    ShowSearch(_filter->SharedWorlds.SearchString);

    // Notes that the tab is chosen by the opening and not by the player, which FallBackToDownloads
    // asks for. Selecting the tab leads to OnTabSelected, which clears and loads, so nothing is
    // left to do here.
    _tabSelectedOnOpen = IsSingleplayer() && !ShowsOwnWorlds();
    if (_tabSelectedOnOpen) return _worldsTabGroup->SelectTab(GetCategory());
    // A banner being updated means a count of at least 1, so 0 never matches in OnBannerUpdated
    // and no further page is asked for until a search sets the number.
    _expectedBannersOnScrollUpdate = 0;
    ClearBanners();
    GetWorlds();
}

void WorldsBannersPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    if (!_filter) return;
    if (GetCategory() == Category::Search) GameAnalyticsController::Instance().SendSharedWorldsWindowSearchClosed();
    // Must come while the panel still has its filter: it outdates the request number, so a late
    // answer does not reach handlers that would read a null _filter.
    CancelRequest();
    _onlineData.reset();
    ClearBanners();
    _filter->SharedWorlds.SearchString.clear();
    _filter = nullptr;
}

void WorldsBannersPanel::AdjustForScreen() {
    _infiniteGridAdapter->AdjustForScreen();
}

// --- Categories

WorldsBannersPanel::Category WorldsBannersPanel::GetCategory() const {
    return ParseEnum<Category>(_filter->SharedWorlds.Category).value_or(Category::None);
}

// Upload lists the player's own worlds and MyDownloads the saved copies, both found locally by
// GetWorlds. Any other named category, even one that parses to None, is asked from the server.
bool WorldsBannersPanel::ShowsCatalogue() const {
    return !ShowsOwnWorlds() && GetCategory() != Category::Upload && GetCategory() != Category::MyDownloads;
}

GameType WorldsBannersPanel::NewWorldType() const {
    return _filter->WorldType.empty() ? GameType::Survival : _filter->WorldType.front();
}

void WorldsBannersPanel::ShowHeader() {
    const bool hasTabs = IsSingleplayer() && !ShowsOwnWorlds();
    _worldsTabGroup->SetState(hasTabs);
    if (hasTabs) _worldsTabGroup->Reset();
    const UIElement ownWorlds =
        NewWorldType() == GameType::Creative ? UIElement::CreativeButton : UIElement::SurviveButton;
    // The tabs take the place of a title. Without them it names the kind of own worlds in
    // singleplayer, or the maps in multiplayer.
    _header->SetText(hasTabs ? "" : Localized(IsSingleplayer() ? ownWorlds : UIElement::MapsHeader));
    Menus::SetShown(*_searchField, ShowsOwnWorlds() || GetCategory() == Category::Search);
}

void WorldsBannersPanel::OnTabSelected(Category sortType) {
    // The old category has to be read before the filter is overwritten below. Comparing old and
    // new reports only real changes, so choosing the search tab twice counts as one opening.
    const bool searched = GetCategory() == Category::Search, searches = sortType == Category::Search;
    if (searches && !searched) GameAnalyticsController::Instance().SendSharedWorldsWindowSearchOpened();
    if (searched && !searches) GameAnalyticsController::Instance().SendSharedWorldsWindowSearchClosed();

    _filter->SharedWorlds = {.Category = ToString(sortType),
                             .SearchString = searches ? _searchField->GetText() : "",
                             .PageStartIndex = 1,
                             .PageEndIndex = BannersPerRequest};
    _expectedBannersOnScrollUpdate = BannersPerRequest;
    if (sortType == Category::Upload) _filter->WorldType = {GameType::Creative, GameType::Survival};
    ShowSearch(_filter->SharedWorlds.SearchString);
    Menus::SetShown(*_searchField, searches);
    // Cancelled before the grid is cleared, so that an answer for the previous tab cannot fill the
    // new one.
    CancelRequest();
    ClearBanners();
    // The search tab with an empty field shows nothing until something is typed.
    if (!searches || !_filter->SharedWorlds.SearchString.empty()) GetWorlds();
}

// --- Search

void WorldsBannersPanel::ShowSearch(const std::string& search) {
    _searchField->SetText(search);
    Menus::SetShown(*_eraseButton, !search.empty());
    _magnifier->SetActive(search.empty());
}

void WorldsBannersPanel::ProcessSearchField(std::string search) {
    ShowSearch(search);
    const bool shortWillDo = IsSingleplayer() && (ShowsOwnWorlds() || GetCategory() == Category::EditorsChoice ||
                                                  GetCategory() == Category::MyDownloads);
    // The length is counted in UTF-16 units, not in bytes, so that letters outside ASCII are not
    // counted several times. Too short a text is treated as no search: in multiplayer "ab" has 2
    // units, fewer than 3, and becomes empty.
    if (Engine::ToUtf16(search).size() <
        (shortWillDo ? MinSingleplayerSearchStringLength : MinMultiplayerSearchStringLength))
        search.clear();
    SharedEditModel& query = _filter->SharedWorlds;
    // Leaves the grid alone when nothing changes but the case. It also stops a second search when
    // the end of an edit repeats the text that was already searched while typing.
    if (Engine::UpperCase(search) == Engine::UpperCase(query.SearchString)) return;

    query.SearchString = search;
    query.PageStartIndex = 1;
    query.PageEndIndex = _expectedBannersOnScrollUpdate = BannersPerRequest;
    CancelRequest();
    ClearBanners();
    if (!search.empty() && !ShowsOwnWorlds()) {
        GameAnalyticsController& analytics = GameAnalyticsController::Instance();
        // Only the statistics tell a number from a name; the query sent to the catalogue is the
        // same for both.
        ParseWholeNumber(search) ? analytics.SendSharedWorldsWindowSearchByWorldIdExecuted()
                                 : analytics.SendSharedWorldsWindowSearchByWorldNameExecuted();
    }
    // An emptied search brings the player's own worlds back in full, while the other lists stay
    // empty until the next search or tab.
    if (!search.empty() || ShowsOwnWorlds()) GetWorlds();
}

// --- Finding worlds

void WorldsBannersPanel::GetWorlds() {
    CancelRequest();
    if (ShowsCatalogue()) return RequestPage();
    DataCache::Worlds worlds = GetCategory() == Category::MyDownloads ? WorldCatalogue::Downloads() : FindOwnWorlds();
    if (worlds.empty() && !ShowsOwnWorlds() && !_filter->SharedWorlds.SearchString.empty())
        Menus::ShowPopUp(UIElement::BlueprintNotFound);
    // Sorted before CreateBanners, which appends a null entry that has no time to compare and has
    // to stay last.
    WorldHelper::SortWorldsByLastPlayedTime(worlds);
    CreateBanners(std::move(worlds));
}

DataCache::Worlds WorldsBannersPanel::FindOwnWorlds() const {
    // The search and the name pass through the same SearchKey, so the two are compared in one
    // form.
    const std::string search = Engine::SearchKey(_filter->SharedWorlds.SearchString);
    return IServiceLocator::Current().DataCache()->GetGameDatas([&](const GameData& game) {
        const WorldData& world = game.WorldData;
        // Leaves out shared worlds, which have their own list, and types not asked for. With an
        // empty WorldType the count is 0 for each world, so none is found.
        return !world.SharedInfo.IsShared() && std::ranges::count(_filter->WorldType, world.GameType) &&
               Engine::HasWords(Engine::SearchKey(PureWorldNameHelper::GetPureWorldName(world)), search);
    });
}

void WorldsBannersPanel::RequestPage() {
    const SharedEditModel query = _filter->SharedWorlds;
    // The callbacks keep the number valid at this moment. Any later CancelRequest raises the
    // member, and their answer is then ignored.
    const int number = _requestNumber;
    Engine::Ref self(this);
    auto request = WorldCatalogue::Controller().GetList(
        query.PageStartIndex, query.PageEndIndex, !IsSingleplayer(), {query.Category, query.SearchString},
        [self, number](const DataCache::Worlds& worlds, int statusCode) {
            if (self && self->_requestNumber == number) self->OnPageReceived(worlds, statusCode);
        },
        [self, number](int statusCode) {
            if (self && self->_requestNumber == number) self->OnPageFailed(statusCode);
        });
    GameAnalyticsController::Instance().SendSharedWorldRequest(query.Category);
    // GetList may call back before it returns. Opening the spinner after that would start a wait
    // that no answer is left to end.
    if (_requestNumber != number) return;  // answered already
    _request = request;
    UIManager::Instance().SpinnerPanel().Open(std::move(request));
}

// Also ends the wait for one that was answered.
void WorldsBannersPanel::CancelRequest() {
    // Raised before Cancel, so that a callback set off by the cancelling already carries an
    // outdated number. For the same reason _request is emptied before Cancel is called on it.
    _requestNumber++;
    if (auto request = std::exchange(_request, nullptr); request && request->IsUnderWay()) request->Cancel();
    if (UIManager::Instance().IsOpen(PanelType::SpinnerPanel)) UIManager::Instance().SpinnerPanel().Close(false);
}

void WorldsBannersPanel::OnPageReceived(const DataCache::Worlds& worlds, int statusCode) {
    CancelRequest();
    // After a fall back the downloads tab has already loaded its own list, so the answer at hand
    // must not be added to it.
    if ((worlds.empty() || statusCode == RestApiClient::HttpErrorCode) && FallBackToDownloads()) return;
    // An empty page after earlier ones only means that the list has ended, so it is reported only
    // while the grid is empty.
    if (worlds.empty() && _infiniteGridAdapter->Count() == 0) Menus::ShowPopUp(UIElement::BlueprintNotFound);

    for (const auto& listed : worlds) {
        auto saved = WorldCatalogue::FindSavedCopy(*listed, listed->WorldData.MultiplayerType);
        if (!saved) continue;
        listed->WorldData.SharedInfo.IsDownloaded = true;
        // The listed entry takes the id of the saved copy, so that its banner refers to the world
        // on this device.
        listed->WorldData.WorldId = saved->WorldData.WorldId;
    }
    CreateBanners(worlds);
    if (IsSingleplayer()) return;
    // Without stopping the old routine, each further page would leave one more of them running.
    // The new one asks at once, so the banners just added need not wait for the next round.
    StopRoutine(_requestOnlineTask);
    _requestOnlineTask = StartRoutine(RequestOnline());
}

void WorldsBannersPanel::OnPageFailed(int statusCode) {
    // The request number stays as it is, so the answer to the repeated request is still accepted.
    if (statusCode == RestApiClient::AbortedErrorCode) return;  // the spinner has sent it anew
    CancelRequest();
    Menus::ShowPopUp(UIElement::NotConnectedMessage);
    FallBackToDownloads();
}

bool WorldsBannersPanel::FallBackToDownloads() {
    // The category is tested first, so that another tab does not use up the one permission. The
    // exchange then spends it, even if there turn out to be no downloads.
    if (GetCategory() != Category::EditorsChoice || !std::exchange(_tabSelectedOnOpen, false)) return false;
    if (WorldCatalogue::Downloads().empty()) return false;
    _worldsTabGroup->SelectTab(Category::MyDownloads);
    return true;
}

// --- Banners

void WorldsBannersPanel::CreateBanners(DataCache::Worlds worlds) {
    if (ShowsOwnWorlds()) worlds.push_back(nullptr);  // stands for a new one
    _infiniteGridAdapter->AddItems(worlds);
}

void WorldsBannersPanel::ClearBanners() {
    // A message about an earlier search must not stay above the new results.
    Menus::WithdrawPopUp(UIElement::BlueprintNotFound);
    _infiniteGridAdapter->Clear();
}

void WorldsBannersPanel::OnBannerUpdated(WorldBanner& banner, const std::shared_ptr<GameData>& gameData, int index) {
    if (!gameData) return banner.SetAsCreateNew(NewWorldType());
    banner.Init(gameData, _filter->GameMode, GetCategory());
    ShowOnline(banner);

    const int count = _infiniteGridAdapter->Count();
    // Goes on only for the last banner of a full list. With 35 banners and 35 expected, the next
    // query runs from 36 to 70 and 70 become expected. If that page brings only 20, the count of
    // 55 never equals 70 and the paging ends. Raising the number before GetWorlds also keeps a
    // repeated update of the same banner from asking twice.
    if (!ShowsCatalogue() || index + 1 != count || count != _expectedBannersOnScrollUpdate) return;
    SharedEditModel& query = _filter->SharedWorlds;
    query.PageStartIndex += BannersPerRequest;
    query.PageEndIndex = _expectedBannersOnScrollUpdate = query.PageStartIndex + BannersPerRequest - 1;
    GetWorlds();
}

// The button for a new world floats above the list while the banner for one is out of sight.
void WorldsBannersPanel::OnLateUpdate() {
    // This may run while the panel is closed, when there is no filter to ask.
    if (!_filter) return;
    Menus::SetShown(*_createNewWorldButton, IsSingleplayer() && ShowsOwnWorlds() && !_infiniteGridAdapter->ShowsLast());
}

// --- Players online

// Ends when the panel closes.
Engine::Routine WorldsBannersPanel::RequestOnline() {
    auto onCounted = [self = Engine::Ref(this)](int, const MultiplayerOnlineViewModel& answer) {
        if (!self || !self->IsOpen()) return;
        self->_onlineData = answer;
        // Banners out of sight need no update here, as OnBannerUpdated calls ShowOnline when they
        // are filled.
        for (WorldBanner* banner : self->_infiniteGridAdapter->VisibleBanners()) self->ShowOnline(*banner);
    };
    while (true) {
        RestApiClient::Instance().RequestMultiplayerOnline(onCounted, nullptr);
        co_yield Engine::Seconds{RequestOnlineTimeout};
    }
}

void WorldsBannersPanel::ShowOnline(WorldBanner& banner) const {
    // Until the first answer has come the number is unknown, so the banner is left as it is.
    if (!_onlineData) return;
    auto found = std::ranges::find(_onlineData->Onlines, banner.SharedWorldId(),
                                   [](const WorldOnline& world) { return std::to_string(world.WorldId); });
    // A world that the answer does not mention has nobody in it and gets 0.
    banner.SetOnline(found == _onlineData->Onlines.end() ? 0 : found->Online);
}

}  // namespace Vantor::Cubora
