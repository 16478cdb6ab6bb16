/*
 * Lets the player choose a gender, a nickname and a skin, see the skin on a figure and buy it if
 * it is locked. Open waits for the wardrobe; OpenAfterLoading then calls OnGenderChanged, which
 * stores the gender and starts LoadSkins. The catalogue, or null without one, reaches
 * OnSkinsReceived, and ShowSkins fills the grid with pooled banners. Their SkinSelected event
 * leads to OnSkinSelected, which sets the buttons, the lock and the figure. `_request` holds the
 * current catalogue request, and Close cancels it.
 */
#include "ui/menu/skins/SkinsPanel.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/platform/Phone.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/ILocalizationController.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/UserData.h"
#include "player/Cashier.h"
#include "player/CoinsController.h"
#include "player/avatar/SkinExporter.h"
#include "player/avatar/SkinId.h"
#include "player/avatar/preview/SkinModelSelector.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/AspectRatioHelper.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "ui/menu/SkinsPanelOptions.h"
#include "ui/menu/skins/SkinBanner.h"
#include "ui/menu/skins/SkinDragHandler.h"
#include "ui/menu/skins/SkinOwnership.h"
#include "ui/widgets/PlainCharacters.h"

namespace Vantor::Cubora {

namespace {

// Counted in UTF-16 units, not in bytes.
constexpr size_t LongestNickname = 25;
constexpr float AskingSeconds = 5;
// A picture of 400 by 600 units is drawn into a target of 600 by 900 pixels.
constexpr float FigurePixelsPerUnit = 1.5f;

IGameSettings& WearerSettings() {
    return *IServiceLocator::Current().GameSettings();
}

SkinsManager& Wardrobe() {
    return *IServiceLocator::Current().SkinsManager();
}

SpinnerPanel& Waiting() {
    return UIManager::Instance().SpinnerPanel();
}

void ReportPurchase(const ShopSkin& skin) {
    GameAnalyticsController& analytics = GameAnalyticsController::Instance();
    analytics.SendPurchase(skin, true);
    analytics.SendCoinsSpendGeneral("Skin", skin.Gender == SkinId::Boy ? "Male" : "Female", skin.Price);
    FirebaseAnalyticsController::Instance().SendCoinsSpentSkin(skin.Price, skin.SkinIndex, skin.Gender == SkinId::Girl);
}

}  // namespace

REGISTER_COMPONENT(SkinDragHandler);
REGISTER_COMPONENT(SkinsPanel);

SkinsPanel::SkinsPanel() : Panel(PanelType::SkinsPanel, {PanelType::CoinsPanel}) {}

SkinsPanel::~SkinsPanel() = default;

void SkinsPanel::Fields(Engine::FieldList& fields) {
    fields("buyButton", _buyButton)("exportButton", _exportButton)("continueButton", _continueButton);
    fields("grid", _grid)("toggleGroup", _toggleGroup)("loadSkinsSpinner", _loadSkinsSpinner);
    fields("boyGenderButton", _boyGenderButton)("boyGenderActiveImage", _boyGenderActiveImage);
    fields("girlGenderButton", _girlGenderButton)("girlGenderActiveImage", _girlGenderActiveImage);
    fields("genderSlider", _genderSlider)("nicknameField", _nicknameField)("randomNameButton", _randomNameButton);
    fields("picture", _picture)("skinDragHandler", _skinDragHandler)("stageTemplate", _stageTemplate)("lock", _lock);
}

void SkinsPanel::OnCreate() {
    _buyButton->clicked.Add(this, &SkinsPanel::PurchaseSkin);
    _exportButton->clicked.Add(this, SkinExporter::SaveSkinToGallery);
    _genderSlider->valueChanged.Add(this, &SkinsPanel::OnGenderChanged);
    // The buttons just move the slider, so that OnGenderChanged handles every way of choosing.
    _boyGenderButton->clicked.Add(this, [this] { _genderSlider->SetValue(SkinId::Boy); });
    _girlGenderButton->clicked.Add(this, [this] { _genderSlider->SetValue(SkinId::Girl); });
    RefuseSurrogates(*_nicknameField);
    _nicknameField->endEdit.Add(this, &SkinsPanel::OnNicknameEdited);
    _randomNameButton->clicked.Add(
        this, [this] { OnNicknameEdited(IServiceLocator::Current().LocalizationController()->GetRandomNickName()); });
    CreateStage();
}

// The figure stands on a stage of its own, whose camera draws into a texture that `_picture`
// shows. The stage stays inactive until Open, so it is not drawn while the panel is closed.
void SkinsPanel::CreateStage() {
    const auto stage = Engine::Instantiate(*_stageTemplate);
    _skinModelSelector = stage->GetComponent<SkinModelSelector>();
    _skinDragHandler->RotatetGO = &_skinModelSelector->ModelsContainer();
    const Engine::Vector2 size = _picture->GetRectTransform()->Size() * FigurePixelsPerUnit;
    const auto target = Engine::Make<Engine::RenderTarget>(int(size.x), int(size.y));
    target->SetFilterMode(Engine::Texture::Filter::Bilinear);
    stage->GetComponentInChildren<Engine::Camera>()->SetTarget(target);
    _picture->SetTexture(target);
    stage->SetActive(false);
}

void SkinsPanel::OnDestroy() {
    CancelRequest();
}

void SkinsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const auto opening = Options<SkinsPanelOptions>();
    _continueAction = opening ? opening->ContinueButtonAction : nullptr;
    // Kept so that Close can tell whether the gender has changed.
    _genderOnOpen = WearerSettings().Gender();
    Menus::SetShown(*_skinModelSelector, true);
    Waiting().Open(nullptr);
    // The rest waits, because the list is checked against the wardrobe's table.
    Wardrobe().Initialized().Subscribe(this, &SkinsPanel::OpenAfterLoading);
}

void SkinsPanel::OpenAfterLoading() {
    // One call is enough for each opening.
    Wardrobe().Initialized().Unsubscribe(this, &SkinsPanel::OpenAfterLoading);
    _currentName = UserData::Instance().NickName();
    _nicknameField->SetText(_currentName);
    // Set silently and then handled by hand, so the handler runs once even if the slider already
    // stood at this value.
    _genderSlider->SetValueSilently(float(_genderOnOpen));
    OnGenderChanged(_genderSlider->Value());
    if (!_continueAction) return;
    // Bound to this opening; otherwise each opening would add one more action to the same button.
    _continueButton->clicked.Add(WhileOpen(), [action = _continueAction] {
        action();
        PrefsManager::I().MultiplayerLaunchBeforeKey.Set(true);
    });
}

void SkinsPanel::Close(bool bySystemButton) {
    // A panel that is not open has nothing to clean up, and must not close the shared spinner,
    // which another panel may be using.
    if (!IsOpen()) return Panel::Close(bySystemButton);
    Panel::Close(bySystemButton);
    ClearBanners();
    // Needed when the panel closes before the wardrobe is ready.
    Wardrobe().Initialized().Unsubscribe(this, &SkinsPanel::OpenAfterLoading);
    Waiting().Close(false);
    CancelRequest();
    if (_skinModelSelector) Menus::SetShown(*_skinModelSelector, false);
    // Compares the first gender with the last, so going to the other one and back sends nothing.
    if (const int gender = WearerSettings().Gender(); gender != _genderOnOpen)
        FirebaseAnalyticsController::Instance().SendSettingsChange("Gender", _genderOnOpen, gender, "Game");
}

void SkinsPanel::AdjustForScreen() {
    constexpr float RowWidth = 700, Gap = 8, TileShape = 1.25f;
    const bool isNarrow = AspectRatioHelper::GetAspectRatio() == AspectRatioHelper::AspectRatio::AspectRatio_4_3;
    const int columns = isNarrow ? 3 : 4;
    // The added gap makes up for the last column, which has none after it. Four columns give 708 /
    // 4 - 8 = 169 wide and 211.25 high; three give 228 and 285.
    const float width = (RowWidth + Gap) / float(columns) - Gap;
    _grid->SetColumnCount(columns);
    _grid->SetCellSize({width, width * TileShape});
}

// --- Gender and nickname

void SkinsPanel::OnGenderChanged(float value) {
    const int gender = int(value);
    _boyGenderActiveImage->SetActive(gender == SkinId::Boy);
    _girlGenderActiveImage->SetActive(gender == SkinId::Girl);
    // Stored before LoadSkins, because OnSkinsReceived reads the gender from the settings.
    WearerSettings().SetGender(gender);
    GameAnalyticsController::Instance().GenderChanged(gender == SkinId::Boy);
    LoadSkins();
}

void SkinsPanel::OnNicknameEdited(const std::string& typed) {
    // A blank entry keeps the name as it was, and the field is set back to it. A name of 30 plain
    // letters is cut to its first 25.
    if (typed.find_first_not_of(' ') != std::string::npos)
        _currentName = Engine::ToUtf8(Engine::ToUtf16(typed).substr(0, LongestNickname));
    _nicknameField->SetText(_currentName);
    UpdateNickname(_currentName);
}

// Where there is a server, the name is the player's once that has taken it.
void SkinsPanel::UpdateNickname(const std::string& name) {
    // An unchanged name costs no request.
    if (name == UserData::Instance().NickName()) return;
    if (!Menus::HasServer()) return UserData::Instance().SetNickName(name);
    // Neither callback refers to the panel, so the name is taken over even if the panel is closed
    // by then.
    RestApiClient::Instance().UpdatePlayerName(
        {.UserName = name}, [name](int) { UserData::Instance().SetNickName(name); },
        [](int status) {
            if (status == RestApiClient::HttpErrorCode) Menus::ShowPopUp(UIElement::NotConnectedMessage);
        });
}

// --- The list

void SkinsPanel::LoadSkins() {
    // An answer still on its way may be for the other gender's list, so it is called off first.
    CancelRequest();
    if (!RestApiClient::Instance().HasHost()) return OnSkinsReceived(nullptr);
    RequestCatalogue();
    Waiting().Open(_request);
}

void SkinsPanel::RequestCatalogue() {
    // Null stands for a catalogue that could not be had. The check drops answers that come after
    // closing.
    const auto receive = [self = Engine::Ref(this)](const SkinsViewModel* catalogue) {
        if (self && self->IsOpen()) self->OnSkinsReceived(catalogue);
    };
    _request =
        RestApiClient::Instance().RequestSkins([receive](int, const SkinsViewModel& catalogue) { receive(&catalogue); },
                                               [receive](int status) {
                                                   // An aborted request is no failure: it was called
                                                   // off by CancelRequest, and the remembered list must
                                                   // not replace what comes next.
                                                   if (status != RestApiClient::AbortedErrorCode) receive(nullptr);
                                               },
                                               false);
}

void SkinsPanel::CancelRequest() {
    // The member is emptied before Cancel, so whatever that sets off finds no request here.
    if (const ApiRequest request = std::exchange(_request, nullptr)) request->Cancel();
}

void SkinsPanel::OnSkinsReceived(const SkinsViewModel* catalogue) {
    Waiting().Close(false);
    const int gender = WearerSettings().Gender();
    const SkinsManager::Table& table = Wardrobe().CurSkinDatas();
    std::vector<ShopSkin> skins =
        catalogue ? SkinOwnership::Offered(*catalogue, gender) : SkinOwnership::Remembered(table, gender);
    // The catalogue may list skins that the table lacks, and looking those up with `at` would
    // throw in the banner and in OnSkinSelected.
    std::erase_if(skins, [&](const ShopSkin& skin) { return !table.contains(skin.SkinIndex); });
    if (catalogue) _loadSkinsSpinner->SetState(false);
    // An unchanged list keeps its banners and the player's selection, and does not lead to
    // KeepAsking again.
    if (!NeedToRefreshBaners(skins)) return;
    ShowSkins(skins);
    // The remembered list is shown meanwhile, and the server is asked again behind it.
    if (!catalogue && RestApiClient::Instance().HasHost()) KeepAsking();
}

bool SkinsPanel::NeedToRefreshBaners(const std::vector<ShopSkin>& skins) const {
    // The lists must match in length and order as well as in names and genders.
    return !std::ranges::equal(skins, _skinBanners, [](const ShopSkin& skin, const auto& banner) {
        const ShopSkin& shown = banner->Skin();
        return skin.Name == shown.Name && skin.Gender == shown.Gender;
    });
}

void SkinsPanel::ShowSkins(const std::vector<ShopSkin>& skins) {
    ClearBanners();
    IGameSettings& settings = WearerSettings();
    for (const ShopSkin& skin : skins) {
        const auto banner = IServiceLocator::Current().PoolManager()->GetSkinBanner();
        if (!banner) continue;
        banner->GetTransform().SetParent(&_grid->GetTransform(), false);
        // Handler and group come before Init, since Init selects the saved skin and that event has
        // to reach OnSkinSelected.
        banner->SkinSelected.Add(this, &SkinsPanel::OnSkinSelected);
        banner->AddToToggleGroup(*_toggleGroup);
        banner->Init(skin, skin.SkinIndex == settings.GetSavedSkinIdForCurGender());
        _skinBanners.push_back(banner);
    }
    // The saved skin may be missing from the list. Index 0 then becomes the saved one and is
    // selected, if it has a banner.
    if (_toggleGroup->AnyOn()) return;
    settings.SetSavedSkinId(settings.Gender(), 0);
    if (SkinBanner* first = BannerOf(settings.Gender(), 0)) first->Select();
}

// Has to follow ShowSkins, whose ClearBanners would reset the spinner that is set up here.
void SkinsPanel::KeepAsking() {
    RequestCatalogue();
    // A cached answer needs no spinner.
    if (_request->Cached()) return;
    _loadSkinsSpinner->Init(_request, AskingSeconds);
    _loadSkinsSpinner->SetState(true);
    _loadSkinsSpinner->StartRotateCor(AskingSeconds);
    _loadSkinsSpinner->GetTransform().SetAsLastSibling();
}

void SkinsPanel::ClearBanners() {
    for (const auto& banner : std::exchange(_skinBanners, {})) {
        // The banner will be used again, so it must not keep this handler. Removing it before Put
        // also keeps the toggle's reset from reaching the panel.
        banner->SkinSelected.Remove(this, &SkinsPanel::OnSkinSelected);
        IServiceLocator::Current().PoolManager()->Put(banner.Get());
    }
    _loadSkinsSpinner->SetState(false);
    _loadSkinsSpinner->Dispose();
}

// Null when the skin is not on show, for example after a change of gender.
SkinBanner* SkinsPanel::BannerOf(int gender, int index) const {
    for (const auto& banner : _skinBanners)
        if (banner->Skin().Gender == gender && banner->Skin().SkinIndex == index) return banner.Get();
    return nullptr;
}

void SkinsPanel::OnSkinSelected(const ShopSkin& shopSkin) {
    const bool isOwned = SkinOwnership::IsOwned(shopSkin);
    // A copy, as the banner that owns the original may go back to the pool.
    _selectedSkin = shopSkin;
    // At most one of the three buttons shows: buying for a locked skin; for an owned one,
    // continuing if the opener gave an action, else exporting where the phone has a gallery.
    Menus::SetShown(*_buyButton, !isOwned);
    Menus::SetShown(*_exportButton, isOwned && !_continueAction && Engine::Phone::HasGallery());
    Menus::SetShown(*_continueButton, isOwned && _continueAction);
    _lock->SetActive(!isOwned);
    _skinModelSelector->SetModelAppearance(Wardrobe().CurSkinDatas().at(shopSkin.SkinIndex));
    // A locked skin can be seen on the figure but is not saved as the one to wear.
    if (isOwned) WearerSettings().SetSavedSkinId(shopSkin.Gender, shopSkin.SkinIndex);
    GameAnalyticsController::Instance().SkinSelected(SkinOwnership::KeyOf(shopSkin.Gender, shopSkin.SkinIndex),
                                                     shopSkin.Gender != SkinId::Girl);
}

// --- Buying. The answer is about the skin that was asked for, whatever is selected by then.

void SkinsPanel::PurchaseSkin() {
    Waiting().Open(nullptr);
    const auto onBought = [self = Engine::Ref(this), skin = _selectedSkin](int, const CoinsViewModel& balance) {
        // Ownership, balance and reports are dealt with whether or not the panel still exists.
        SkinOwnership::Remember(skin);
        IServiceLocator::Current().CoinsController()->SyncCoinsAmount(balance);
        ReportPurchase(skin);
        if (self) self->Unlock(skin);
    };
    const auto onRefused = [self = Engine::Ref(this), skin = _selectedSkin](int status, const ErrorViewModel& refusal) {
        if (self) self->OnPurchaseRefused(skin, status, refusal);
    };
    const auto buy = [=, skin = _selectedSkin] {
        RestApiClient::Instance().BuySkin({.Item = skin}, onBought, onRefused);
    };
    // The purchase waits until the cashier has no open bill. If that fails, OnPurchaseRefused gets
    // the status with an empty refusal, so without a reason.
    IServiceLocator::Current().CoinsController()->Cashier().WhenNoBillIsOpen(
        buy, [onRefused](int status) { onRefused(status, {}); });
}

void SkinsPanel::Unlock(ShopSkin skin) {
    if (!IsOpen()) return;
    Waiting().Close(false);
    skin.IsPurchased = true;
    // Init selects the banner, and that event brings OnSkinSelected to swap the buttons, take the
    // lock away and save the skin as worn.
    if (SkinBanner* banner = BannerOf(skin.Gender, skin.SkinIndex)) banner->Init(skin, true);
}

void SkinsPanel::OnPurchaseRefused(const ShopSkin& skin, int status, const ErrorViewModel& refusal) {
    // A reason is read from the first error of a bad request; any other answer counts as None.
    const bool hasReason = status == HttpStatus::BadRequest && !refusal.Errors.empty();
    const ErrorCode reason = hasReason ? refusal.Errors.front().ErrorCode : ErrorCode::None;
    // The player owns the skin after all, so this ends like a purchase, without a message or a
    // report of failure.
    if (reason == ErrorCode::AlreadyBought) {
        SkinOwnership::Remember(skin);
        return Unlock(skin);
    }
    // Once closed, the panel has already given up the shared spinner.
    if (IsOpen()) Waiting().Close(false);
    if (status == RestApiClient::HttpErrorCode)
        Menus::ShowPopUp(UIElement::NoInternetConnection);
    else
        Menus::ShowPopUp(reason == ErrorCode::NotEnoughCoins ? UIElement::BuyProductNotEnoughCoins
                                                             : UIElement::InternalServerError);
    GameAnalyticsController::Instance().SendPurchase(skin, false);
}

}  // namespace Vantor::Cubora
