/*
 * Lists blueprints as a grid of banners, chosen by tab, search text and scroll position. All of
 * that lives in _filter, which is set from Open to Close and is null while the panel is closed. A
 * new tab or search goes through StartListing, which drops the old banners and begins at the first
 * page; scrolling near the end asks for the next. Pages come from the server, the player's own
 * blueprints from the device, and both end in CreateBanners. _requestNumber tells a current answer
 * from an outdated one.
 */
#include "ui/blueprints/BlueprintsBannersPanel.h"

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintHelper.h"
#include "engine/text/Language.h"
#include "engine/text/RichText.h"
#include "engine/text/UpperCase.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/webapi/RestApiClient.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintBanner.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/blueprints/BlueprintsTabGroup.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/GridCellSizeResolver.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintsBannersPanel);

void BlueprintsBannersPanel::Fields(Engine::FieldList& fields) {
    fields("grid", _grid)("scroll", _scroll)("tabGroup", _tabGroup)("backButton", _backButton);
    fields("searchField", _searchField)("magnifier", _magnifier)("eraseButton", _eraseButton);
    fields("createBannerButton", _createBannerButton)("createNewBlueprintButton", _createNewBlueprintButton);
}

void BlueprintsBannersPanel::OnCreate() {
    for (const auto& button : {_createBannerButton, _createNewBlueprintButton})
        button->clicked.Add(this, [] { UIManager::Instance().Show(PanelType::MakeBlueprintPanel); });
    _eraseButton->clicked.Add(this, [this] { ProcessSearchField(""); });
    _backButton->clicked.Add(this, [] {
        GoBack();
        AdvertisingController::Instance().ShowWithTimeCheckInterstitial(false);
    });
}

void BlueprintsBannersPanel::Open(PanelOptionsPtr options) {
    const auto given = OptionsAs<BlueprintsPanelOptions>(options);
    // Open can come again without a Close between. The filter and the list are then kept, and the
    // new options are ignored.
    const bool wasOpen = _filter != nullptr;
    if (!wasOpen) _filter = given ? given : std::make_shared<BlueprintsPanelOptions>();
    Panel::Open(_filter);
    _searchField->endEdit.Add(WhileOpen(), [this](const std::string& text) { ProcessSearchField(text); });
    _tabGroup->TabSelected.Add(WhileOpen(), [this](const std::string& category) { OnTabSelected(category); });
    _scroll->valueChanged.Add(WhileOpen(), [this](Engine::Vector2) { OnScrollValueChanged(); });
    if (wasOpen) return;
    // Those of older versions are listed once they are converted.
    LogErrorsOf([this] { TellOfUnreadable(BlueprintHelper::GetSavedBlueprintsFromFS(false, false, {}, false)); });

    // Listing starts from the group's TabSelected, so the handler above has to be in place before
    // a tab is chosen.
    _tabGroup->Reset();
    if (!_tabGroup->TabsInitialized()) return _tabGroup->CreateTabs();
    _filter->Category.empty() ? _tabGroup->SelectFirstTab() : _tabGroup->SelectTab(_filter->Category);
}

void BlueprintsBannersPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    if (!_filter) return;
    if (Searches()) GameAnalyticsController::Instance().SendSharedBlueprintsWindowSearchClosed();
    CancelRequest();
    _tabGroup->CancelRequest();
    ClearBanners();
    // Cleared last, because Searches reads it above. The null makes the next Open start afresh.
    _filter = nullptr;
    // The back button on the screen asks for the advertisement in its own handler, so here only
    // the system button needs it.
    if (bySystemButton) AdvertisingController::Instance().ShowWithTimeCheckInterstitial(false);
}

void BlueprintsBannersPanel::AdjustForScreen() {
    GridCellSizeResolver::AdjustForBanners(*_grid);
}

// --- Tabs, search and scrolling

bool BlueprintsBannersPanel::ShowsOwn() const {
    return _filter->Category == BlueprintShop::LocalCategory;
}

bool BlueprintsBannersPanel::Searches() const {
    return _filter->Category == BlueprintShop::SearchCategory;
}

void BlueprintsBannersPanel::OnTabSelected(const std::string& category) {
    // Noted before the category changes: the reports on opening and closing the search depend on
    // both the old and the new tab, and staying on the search tab reports nothing.
    const bool searched = Searches();
    _filter->Category = category;
    if (Searches() && !searched) GameAnalyticsController::Instance().SendSharedBlueprintsWindowSearchOpened();
    if (searched && !Searches()) GameAnalyticsController::Instance().SendSharedBlueprintsWindowSearchClosed();
    Menus::SetShown(*_searchField, Searches());
    StartListing(Searches() ? _searchField->GetText() : "");
}

void BlueprintsBannersPanel::ProcessSearchField(std::string search) {
    _searchField->SetText(search);
    Menus::SetShown(*_eraseButton, !search.empty());
    _magnifier->SetActive(search.empty());
    // Counted in UTF-16 units rather than bytes, so three Cyrillic letters count as 3, not as
    // their 6 bytes of UTF-8. Text that is too short counts as no search, though the field keeps
    // it.
    if (Engine::ToUtf16(search).size() < MinSearchStringLength) search.clear();
    // A change of case alone is no new search: "house" after "House" leaves the list as it is.
    if (!Searches() || Engine::UpperCase(search) == Engine::UpperCase(_filter->SearchString)) return;
    if (!search.empty()) GameAnalyticsController::Instance().SendSharedBlueprintsWindowSearchExecuted();
    StartListing(search);
}

void BlueprintsBannersPanel::StartListing(const std::string& search) {
    _filter->SearchString = search;
    // Indexes start at one and include both ends. If BannersPerRequest were 20, the pages would be
    // 1 to 20, then 21 to 40.
    _filter->PageStartIndex = 1;
    _filter->PageEndIndex = BannersPerRequest;
    CancelRequest();
    ClearBanners();
    _scroll->Stop();
    _scroll->SetVerticalPosition(1);
    // On the search tab nothing is asked for until there is a text, so the grid stays empty.
    if (!Searches() || !search.empty()) GetBlueprints();
}

float BlueprintsBannersPanel::RemainingDistance() const {
    // The position runs from 1 at the top to 0 at the bottom. With 600 units hidden and a position
    // of 0.25, 150 are left below.
    return _scroll->VerticalPosition() * _scroll->Hidden().y;
}

void BlueprintsBannersPanel::OnScrollValueChanged() {
    if (ShowsOwn()) return CheckCreateButton();
    // A page that wasn't full was the last.
    if (_banners.empty() || int(_banners.size()) != _filter->PageEndIndex) return;
    if (RemainingDistance() >= _grid->CellSize().y) return;
    // Moving the range at once also holds back further requests: with 20 banners and an end of 40
    // the check above fails, so scrolling on asks for nothing while the page is loading.
    _filter->PageStartIndex += BannersPerRequest;
    _filter->PageEndIndex += BannersPerRequest;
    GetBlueprints();
}

// --- Finding blueprints

void BlueprintsBannersPanel::GetBlueprints() {
    GameAnalyticsController::Instance().SendSharedBlueprintsRequest(_filter->Category);
    if (!ShowsOwn()) return RequestPage();
    CreateBanners(OwnBlueprintsNamed(""));
    Menus::SetShown(*_createBannerButton, true);
    // Has to follow CreateBanners, or the new banners would stand behind this one instead of
    // before it.
    _createBannerButton->GetTransform().SetAsLastSibling();
    CheckCreateButton();
}

BlueprintsBannersPanel::Blueprints BlueprintsBannersPanel::OwnBlueprintsNamed(const std::string& part) {
    Blueprints found;
    std::vector<std::string> unreadable;
    for (const auto& [id, blueprint] : DataCache::GetBlueprints(true, &unreadable))
        if (Engine::HasWords(Engine::SearchKey(blueprint->Name()), Engine::SearchKey(part))) found.push_back(blueprint);
    TellOfUnreadable(unreadable);
    return found;
}

void BlueprintsBannersPanel::TellOfUnreadable(const std::vector<std::string>& paths) {
    const size_t known = _knownUnreadable.size();
    _knownUnreadable.insert(paths.begin(), paths.end());
    // The set grows only by paths not seen before, so a file is announced once. If two are known
    // and three are passed, one of them new, the pop-up comes; the same three again stay quiet.
    if (_knownUnreadable.size() > known) Menus::ShowPopUp(UIElement::BlueprintUnreadable);
}

void BlueprintsBannersPanel::RequestPage() {
    CancelRequest();
    // Takes the number that CancelRequest has just raised. Any later cancel raises it again and so
    // outdates this request's answers. The callbacks touch `this` only after this check has found
    // the panel alive.
    const auto stillWanted = [self = Engine::Ref(this), number = _requestNumber] {
        return self && self->_requestNumber == number;
    };
    const ApiRequest request = BlueprintShop::Catalogue().GetList(
        _filter->PageStartIndex, _filter->PageEndIndex, false,
        {.Category = _filter->Category, .SearchString = _filter->SearchString},
        [this, stillWanted](const Blueprints& page, int) {
            if (stillWanted()) OnPageReceived(page);
        },
        [this, stillWanted](int status) {
            if (stillWanted()) OnPageFailed(status);
        });
    // A callback may have run inside GetList and ended the request; storing it now would open a
    // spinner for an answer that has already come.
    if (!stillWanted()) return;  // answered already
    if (!request) return OnPageFailed(RestApiClient::HttpErrorCode);
    _request = request;
    UIManager::Instance().SpinnerPanel().Open(request);
}

void BlueprintsBannersPanel::CancelRequest() {
    // Raised before the request is ended, so an answer that comes during the cancel is outdated
    // already, and raised even when no request is stored.
    _requestNumber++;
    BlueprintShop::EndRequest(_request);
}

void BlueprintsBannersPanel::OnPageReceived(Blueprints page) {
    CancelRequest();
    // What is on the device already is shown as it lies there, with the server's latest figures.
    const auto downloaded = DataCache::GetBlueprints(false);
    for (std::shared_ptr<Blueprint>& listed : page) {
        const auto saved = downloaded.find(listed->Uid());
        listed->SharedInfo.IsDownloaded = saved != downloaded.end();
        if (saved == downloaded.end()) continue;
        // Must happen before `listed` is replaced, as it is the source of the server's figures.
        BlueprintHelper::ApplyServerChangesFrom(*saved->second, *listed).Serialize(false);
        listed = saved->second;
        listed->SharedInfo.IsDownloaded = true;
    }
    Searches() ? ProcessSearch(page) : CreateBanners(page);
}

void BlueprintsBannersPanel::OnPageFailed(int status) {
    if (status == RestApiClient::AbortedErrorCode) return;  // the spinner has sent it anew
    CancelRequest();
    // A search that fails on the server still shows the matches on the device, and speaks up only
    // if there are none.
    Searches() ? ProcessSearch({}) : Menus::ShowPopUp(UIElement::NotConnectedMessage);
}

void BlueprintsBannersPanel::ProcessSearch(const Blueprints& found) {
    CreateBanners(found);
    // The server's results go first; a blueprint of the same id on the device is then skipped by
    // CreateBanners.
    CreateBanners(OwnBlueprintsNamed(_filter->SearchString));
    if (_banners.empty()) Menus::ShowPopUp(UIElement::BlueprintNotFound);
}

// --- Banners

void BlueprintsBannersPanel::CreateBanners(const Blueprints& blueprints) {
    for (const std::shared_ptr<Blueprint>& blueprint : blueprints) {
        if (_banners.contains(blueprint->Uid())) continue;
        const Engine::Ref<BlueprintBanner> banner = IServiceLocator::Current().PoolManager()->GetBlueprintBanner();
        // When the pool gives no banner, the blueprint is left out and its id isn't recorded.
        if (!banner) continue;
        _banners[blueprint->Uid()] = banner;
        banner->GetTransform().SetParent(&_grid->GetTransform(), false);
        banner->Init(blueprint);
    }
}

void BlueprintsBannersPanel::ClearBanners() {
    for (const auto& [id, banner] : std::exchange(_banners, {}))
        if (banner) IServiceLocator::Current().PoolManager()->Put(banner.Get());
    Menus::SetShown(*_createBannerButton, false);
    Menus::SetShown(*_createNewBlueprintButton, false);
}

// The button floats above the grid while the banner for a new blueprint is out of sight.
void BlueprintsBannersPanel::CheckCreateButton() {
    // With cells 300 units high, the button shows while more than 150 are still hidden below.
    Menus::SetShown(*_createNewBlueprintButton, RemainingDistance() > _grid->CellSize().y / 2);
}

}  // namespace Vantor::Cubora
