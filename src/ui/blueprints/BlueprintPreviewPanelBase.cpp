/*
 * Previews one blueprint and takes it through purchase, download and placing. Open starts with the
 * icon and swaps it for a model once cells are found in the blueprint, in the device's cache or by
 * a quiet download. The button leads to LoadData when everything is at hand, to Buy when the
 * blueprint is locked, and to DownloadData otherwise. A purchase runs on into DownloadData, and a
 * successful download into LoadData. Answers come later, so their callbacks hold a Ref and check
 * that the panel is still there.
 */
#include "ui/blueprints/BlueprintPreviewPanelBase.h"

#include <filesystem>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintHelper.h"
#include "blueprints/camera/BlueprintPreviewController.h"
#include "common/PathHelper.h"
#include "common/WholeNumber.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "network/webapi/RestApiClient.h"
#include "player/Cashier.h"
#include "player/CoinsController.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintOptions.h"
#include "ui/blueprints/BlueprintPicture.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

void BlueprintPreviewPanelBase::Fields(Engine::FieldList& fields) {
    fields("buyButton", _buyButton)("buyButtonIcon", _buyButtonIcon)("buyButtonText", _buyButtonText);
    fields("nameText", _nameText)("picture", _picture)("preview", _preview);
}

void BlueprintPreviewPanelBase::OnCreate() {
    _buyButton->clicked.Add(this, &BlueprintPreviewPanelBase::OnBuyButtonClicked);
    _previewController = Engine::Need(IServiceLocator::Current().LocalPlayer()->Camera()).BlueprintPreviewController();
}

void BlueprintPreviewPanelBase::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    // The object is shared with whoever opened the panel, so cells and the bought mark that are
    // written here show there too.
    _blueprint = Engine::Need(Options<BlueprintOptions>().get()).Blueprint;
    _nameText->SetText(PathHelper::GetPureName(_blueprint->Name()));
    // Stays off until SetupMeshPreview has a model, or the last blueprint's texture would show.
    _preview->SetEnabled(false);
    _picture->Show(_blueprint,
                   {.urgent = true, .celebratesUnlock = Type() == PanelType::BlueprintPreviewUnlockedPanel});
    UpdateView();
    SetupMeshPreview();
    if (!_blueprint->IsUser()) DownloadMissingCached();
}

void BlueprintPreviewPanelBase::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    if (_previewController) _previewController->Reset();
    // Must come before Clear, which closes the overlay without marking the reward as seen; the
    // other way round, the same unlock would count as new next time.
    _picture->FinishUnlock();
    _picture->Clear();
    BlueprintShop::EndRequest(_buyBlueprintRequest);
}

void BlueprintPreviewPanelBase::UpdateView() {
    const bool locked = BlueprintShop::IsLocked(*_blueprint);
    _buyButtonIcon->SetActive(locked);
    _buyButtonText->SetText(locked ? std::to_string(_blueprint->Price()) : Localized(UIElement::BlueprintsItemBuild));
    _picture->ShowLock(*_blueprint);
}

// --- The model

void BlueprintPreviewPanelBase::SetupMeshPreview() {
    ShowFacts(*_blueprint);
    // A blueprint without cells is looked up in the cache by its id. If nothing is found there
    // either, the icon stays on show.
    const auto model = _blueprint->Items.empty() ? DataCache::GetCachedBlueprintById(_blueprint->Uid()) : _blueprint;
    if (!model) return;
    _picture->HideIcon();
    _preview->SetEnabled(true);
    _preview->SetTexture(_previewController->Show(*model, IServiceLocator::Current().LocalPlayer()->TrPosition(),
                                                  _preview->GetObject()));
}

void BlueprintPreviewPanelBase::DownloadMissingCached() {
    const auto folders = BlueprintHelper::GetBlueprintsPathes(true);
    const auto folder = folders.find(_blueprint->Uid());
    // A folder that exists but is empty counts as missing, so the blueprint is fetched again.
    if (folder != folders.end() && !std::filesystem::is_empty(folder->second)) return;

    const auto onFetched = [self = Engine::Ref(this)](Catalogue::DownloadResult, std::shared_ptr<Blueprint> fetched) {
        // A failed fetch passes in silence and leaves the icon; messages about failure belong to
        // the download that the button starts.
        if (!self || !self->IsOpen() || !fetched || fetched->Items.empty()) return;
        // The panel may show another blueprint by now. Ids are compared, not objects, because the
        // download was given a copy.
        if (fetched->Uid() != self->_blueprint->Uid()) return;
        // What the player owns is known to the catalogue's entry alone.
        self->_blueprint->Items = fetched->Items;
        self->_blueprint->AdditionalData = fetched->AdditionalData;
        self->_blueprint->Size = fetched->Size;
        self->SetupMeshPreview();
    };
    BlueprintShop::Catalogue().Download(IServiceLocator::Current(), _blueprint->Copy(), _blueprint->SharedInfo,
                                        ActionInMainThread(onFetched), true, DownloadPriority::InfoViewer);
}

void BlueprintPreviewPanelBase::OnPointerDown(Engine::PointerEvent& event) {
    _previewController->OnPointerDown(event);
}

void BlueprintPreviewPanelBase::OnDrag(Engine::PointerEvent& event) {
    _previewController->OnDrag(event);
}

// --- Unlocking

void BlueprintPreviewPanelBase::OnBuyButtonClicked() {
    const ClientSharedBlueprintInfo& info = _blueprint->SharedInfo;
    // Having cells isn't enough, since the quiet download for the preview fills them in too. A
    // shared blueprint with a category that isn't marked as downloaded still goes through Buy or
    // DownloadData.
    const bool needsNoDownload = !info.IsShared() || info.IsDownloaded || info.Category.empty();
    if (needsNoDownload && !_blueprint->Items.empty()) return LoadData(_blueprint);
    BlueprintShop::IsLocked(*_blueprint) ? Buy() : DownloadData();
}

void BlueprintPreviewPanelBase::Buy() {
    // One purchase at a time. CanPay tells the player by itself why not, so nothing more is shown
    // here.
    if (_buyBlueprintRequest || !BlueprintShop::CanPay(_blueprint->Price())) return;
    const Engine::Ref self(this);
    const auto bought = [self](int, const CoinsViewModel& balance) {
        // Settled even when the panel is gone, because the coins have been spent on the server by
        // then.
        const int spent = BlueprintShop::Settle(balance.Coins);
        if (self) self->OnBought(spent);
    };
    const auto refused = [self](int status, const ErrorViewModel& refusal) {
        if (self) self->OnRefused(status, refusal);
    };
    // The cashier may run this after a wait, so everything is checked again: the panel may have
    // been closed, turned to another blueprint or begun another request.
    const auto ask = [=, wanted = _blueprint, id = std::stoll(_blueprint->Uid())] {
        if (!self || !self->IsOpen() || self->_blueprint != wanted || self->_buyBlueprintRequest) return;
        self->_buyBlueprintRequest = RestApiClient::Instance().BuyBlueprint({.Ids = {id}}, bought, refused);
        UIManager::Instance().SpinnerPanel().Open(self->_buyBlueprintRequest);
    };
    // If the cashier gives up, its status goes the way of a refusal, with an empty error record,
    // so the branch for blueprints bought already isn't taken.
    IServiceLocator::Current().CoinsController()->Cashier().WhenNoBillIsOpen(
        ask, [refused](int status) { refused(status, {}); });
}

void BlueprintPreviewPanelBase::OnBought(int coinsSpent) {
    BlueprintShop::EndRequest(_buyBlueprintRequest);
    const std::string category = _blueprint->SharedInfo.Category, id = _blueprint->Uid();
    GameAnalyticsController& game = GameAnalyticsController::Instance();
    FirebaseAnalyticsController& mobile = FirebaseAnalyticsController::Instance();
    game.SendBlueprintShopBuy();
    game.SendSharedBlueprintPurchased(category, true, id);
    game.SendCoinsSpendGeneral("Blueprint", "Blueprint", coinsSpent);
    // An id that isn't a whole number is reported as -1.
    game.SendCoinsSpendBlueprint(ParseWholeNumber(id).value_or(-1));
    mobile.SendCoinsSpentBlueprint(coinsSpent, id, BlueprintPurchaseType::Unlock);
    mobile.SendBlueprintUnlocked(category, id, BlueprintUnlockType::Purchase, _blueprint->GetSolidBlocksCount());
    game.SendSharedBlueprintDownloadStarted(category, id);

    // Set before DownloadData, which begins by reading the lock state anew for the button and the
    // padlock.
    _blueprint->IsBought = true;
    DownloadData();
}

void BlueprintPreviewPanelBase::OnRefused(int status, const ErrorViewModel& refusal) {
    BlueprintShop::EndRequest(_buyBlueprintRequest);
    // Already owned is no failure: the entry is put right and the download starts, with no coins
    // settled and no purchase reported.
    if (refusal.Has(ErrorCode::AlreadyBought)) {
        _blueprint->IsBought = true;
        return DownloadData();
    }
    // An abort brings no message, but is still reported as a purchase that didn't succeed.
    if (status != RestApiClient::AbortedErrorCode) Menus::TellWhyNotSold(status, refusal);
    GameAnalyticsController::Instance().SendSharedBlueprintPurchased(_blueprint->SharedInfo.Category, false,
                                                                     _blueprint->Uid());
}

// --- Downloading and placing

void BlueprintPreviewPanelBase::DownloadData() {
    UpdateView();
    UIManager::Instance().LoadingScreenPanel().Open(
        LoadingScreenPanelOptions{.ScreenState = LoadingScreenState::Show,
                                  .ScreenType = LoadingScreenType::DownloadBlueprint,
                                  .Count = 1,
                                  .Text = Localized(UIElement::LoadingBuild),
                                  .CancelStrategy = CancelStrategy::UnexpectedFreezingDownloadingBlueprint});

    // With cells present the download gets a copy, so the object behind the preview is left alone;
    // without them the entry itself is handed over.
    const auto wanted = _blueprint->Items.empty() ? _blueprint : _blueprint->Copy();
    // Keeps the name that the blueprint bears on the device, in case it differs from the
    // catalogue's.
    if (const auto cached = DataCache::GetCachedBlueprintById(wanted->Uid())) wanted->SetName(cached->Name());
    const auto onDone = [self = Engine::Ref(this), wanted](Catalogue::DownloadResult result,
                                                           std::shared_ptr<Blueprint> downloaded) {
        // Comes before the check of the panel, so that the loading screen moves on even if the
        // panel is gone.
        UIManager::Instance().LoadingScreenPanel().Advance(LoadingScreenType::DownloadBlueprint);
        // `wanted` steps in when nothing was downloaded, because the reports need a category and
        // an id for failures as well.
        if (self) self->OnDownloadCompleted(result, downloaded ? downloaded : wanted);
    };
    BlueprintShop::Catalogue().Download(IServiceLocator::Current(), wanted, wanted->SharedInfo,
                                        ActionInMainThread(onDone), false, DownloadPriority::None);
}

void BlueprintPreviewPanelBase::OnDownloadCompleted(Catalogue::DownloadResult result,
                                                    const std::shared_ptr<Blueprint>& blueprint) {
    using enum Catalogue::DownloadResult;
    const std::string category = blueprint->SharedInfo.Category, id = blueprint->Uid();
    FirebaseAnalyticsController::Instance().SendBlueprintDownload(category, id, ToString(result),
                                                                  blueprint->GetSolidBlocksCount());
    GameAnalyticsController& game = GameAnalyticsController::Instance();
    switch (result) {
        case Succeeded:
            game.SendSharedBlueprintDownloadCompleted(category, id);
            // A player who closed the panel during the download isn't pulled into placing.
            if (IsOpen()) LoadData(blueprint);
            return;
        case Aborted: return game.SendSharedDownloadBlueprintCanceled(category, id);
        case FailedNotEnoughFreeSpace:
            game.SendSharedBlueprintDownloadFailedNotEnoughSpace(category, id);
            return Menus::ShowNotice(UIElement::NotEnoughFreeSpace, Localized(UIElement::Continue));
        default:
            game.SendSharedBlueprintDownloadFailed(category, id);
            return Menus::ShowPopUp(UIElement::NotConnectedMessage);
    }
}

void BlueprintPreviewPanelBase::LoadData(std::shared_ptr<Blueprint> blueprint) {
    // Leave has to run before the placing panel is shown, since going back afterwards would start
    // from that new panel.
    Leave();
    // The exchange sets the mark and returns its old value, so the server is told once per
    // blueprint: the first time finds false and reports, the next finds true and skips. Blueprints
    // that aren't shared don't get the mark.
    if (blueprint->SharedInfo.IsShared() && !std::exchange(blueprint->SharedInfo.IsReviewed, true)) {
        RestApiClient::Instance().BlueprintDownloaded(blueprint->Uid(), nullptr);
        blueprint->Serialize(false);
    }
    UIManager::Instance().Show(PanelType::PlaceBlueprintPanel, std::make_shared<PlaceBlueprintOptions>(blueprint));
}

}  // namespace Vantor::Cubora
