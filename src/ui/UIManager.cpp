/*
 * Keeps one active panel, the panels made so far and a history of openings, and moves between
 * them. Show takes a panel from the cache or its template, MakeRoomFor closes or keeps what is
 * open and records it, and RaiseBackClicked takes the latest record and opens it again. Inner
 * panels go another way: they are placed in a host and leave the active panel and the history
 * alone. Scene signals clear this state and carry the menu's history over a visit to a world.
 * OnCreate has to come first, since it makes the camera, background and loading screen that later
 * steps rely on.
 */
#include "ui/UIManager.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/Localized.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/util/EnumNames.h"
#include "ui/AlertPanelOptions.h"
#include "ui/BackgroundPanel.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/ScreenHelpers.h"
#include "ui/UICamera.h"
#include "ui/dialogs/DialogPanel.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "ui/menu/comics/ComicsPanel.h"
#include "ui/offers/RateUsPanel.h"
#include "ui/tutorial/TutorialBasic.h"
#include "world/render/MeshBuilder.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(UIManager);

// Atomic because Instance may be called from other threads while the main thread sets or clears
// these.
static std::atomic<UIManager*> ownManager = nullptr, otherManager = nullptr;

UIManager& UIManager::Instance() {
    if (UIManager* other = otherManager) return *other;
    if (UIManager* own = ownManager) return *own;
    // This one never gets a _parent, so Show returns at once, GetPanel gives null and
    // LetsPlayerMove is true.
    static UIManager withoutScreen;
    return withoutScreen;
}

void UIManager::SetInstance(UIManager* manager) {
    otherManager = manager;
}

IPanels& IPanels::Current() {
    return UIManager::Instance();
}

// --- Life

void UIManager::Fields(Engine::FieldList& fields) {
    fields("parent", _parent)("cameraTemplate", _cameraTemplate);
}

void UIManager::OnCreate() {
    // Set before any panel is made, so that code running during their creation already gets this
    // manager from Instance.
    ownManager = this;
    RateUsPanel::SetStartedTimes(RateUsPanel::StartedTimes() + 1);
    GetObject().KeepAcrossScenes();
    CreateCamera();
    IServiceLocator& locator = IServiceLocator::Current();
    Engine::Clock::SetTargetFrameRate(locator.GameSettings()->FPS60Enabled() ? 60 : 30);

    // A cast to a reference throws if the template carries another class, so a wrong template
    // shows at the start and not at the first use.
    _backgroundPanel = &dynamic_cast<BackgroundPanel&>(LoadOutsideOfParent(PanelType::BackgroundPanel));
    _loadingScreen = &dynamic_cast<Cubora::LoadingScreenPanel&>(LoadOutsideOfParent(PanelType::LoadingScreenPanel));
    AdvertisingController::Instance().OnBannerAppearingChanged.Add(this, &UIManager::AdjustParent);
    // Taken before AdjustParent, which compares with it. Starting from an unset size, the first
    // call would count as a change even without a banner.
    _parentSize = _parent->Size();
    AdjustParent();

    locator.InjectedMenu().Subscribe(this, &UIManager::OnMenuInjected);
    locator.EjectedMenu().Subscribe(this, &UIManager::OnMenuEjected);
    locator.InjectedGame().Subscribe(this, &UIManager::OnGameInjected);
    locator.EjectedGame().Subscribe(this, &UIManager::ClearLeftovers);
    locator.ApplicationClosed().Subscribe(this, &UIManager::DropSubscriptions);
}

void UIManager::CreateCamera() {
    _camera = Engine::Instantiate(*_cameraTemplate)->GetComponent<Cubora::UICamera>();
    auto canvas = GetComponent<Engine::Canvas>();
    canvas->SetCamera(&_camera->Camera());
    // Halfway to the far plane keeps the canvas inside the camera's range: with Far at 100 it
    // stands at 50.
    canvas->SetPlaneDistance(_camera->Camera().Far() / 2);
}

// Advertisements don't move what covers the whole screen.
Panel& UIManager::LoadOutsideOfParent(PanelType type) {
    // GetPanel makes it under _parent and caches it like any other panel; only its place in the
    // hierarchy changes afterwards.
    Panel& panel = Engine::Need(GetPanel(type));
    panel.GetTransform().SetParent(&GetTransform(), false);
    return panel;
}

void UIManager::OnUpdate() {
    // The size is compared in each update because a resized window, unlike a banner, sends no
    // signal here.
    if (_parent->Size() != _parentSize) AdjustParent();
    if (!Engine::Input::KeyDown(Engine::Key::Escape) || !TakesBackKey()) return;
    // A notice takes the key for its one button, which may lead elsewhere than back.
    if (auto* notice = dynamic_cast<DialogPanel*>(_activePanel.Get())) return notice->PressOk();
    RaiseBackClicked(true);
}

bool UIManager::TakesBackKey() const {
    return !_loadingScreen->IsOpen() && (!_activePanel || _activePanel->SystemBackButtonEnabled());
}

void UIManager::OnDestroy() {
    // From here on Instance gives the manager without a screen, unless SetInstance has put another
    // in place.
    ownManager = nullptr;
}

// --- Panels

static Engine::Ref<Engine::SceneObject> TemplateOfPanel(PanelType type) {
    // Ties the asset's path to the text of the enum value, so the two have to be renamed together.
    return Engine::Assets::LoadTemplate("UI/" + ToString(type));
}

bool UIManager::HasPanel(PanelType type) {
    return TemplateOfPanel(type) != nullptr;
}

// A cached reference that has become empty counts as a miss, and the panel is made anew. A new
// panel starts inactive and is cached under its type, so later calls return the same object.
Panel* UIManager::GetPanel(PanelType type) {
    if (auto cached = _panels.find(type); cached != _panels.end() && cached->second) return cached->second.Get();
    auto original = _parent ? TemplateOfPanel(type) : nullptr;
    if (!original) return nullptr;
    auto object = Engine::Instantiate(*original, _parent.Get());
    object->SetActive(false);
    return (_panels[type] = object->GetComponent<Panel>()).Get();
}

bool UIManager::IsOpen(PanelType type) const {
    auto cached = _panels.find(type);
    return cached != _panels.end() && cached->second && cached->second->IsOpen();
}

Panel* UIManager::ActivePanel() const {
    return _activePanel.Get();
}

// One open panel that allows walking is enough, even if others are open that don't.
bool UIManager::LetsPlayerMove() const {
    return !_parent || std::ranges::any_of(_panels, [](const auto& entry) {
        return entry.second && entry.second->IsOpen() && entry.second->PlayerCanMoveWhileOpen();
    });
}

bool UIManager::MakesPlayerWait() const {
    const bool asks = _activePanel && _activePanel->IsOpen() && _activePanel->CanOverlay();
    return asks || Tutorial::TutorialBasic::IsWelcoming() || (_loadingScreen && _loadingScreen->IsOpen());
}

void UIManager::SetActivePanel(Panel* panel) {
    _activePanel = panel;
}

LoadingScreenPanel& UIManager::LoadingScreenPanel() {
    static Cubora::LoadingScreenPanel withoutScreen;
    Cubora::LoadingScreenPanel* screen = _loadingScreen.Get();
    return screen ? *screen : withoutScreen;
}

ILoadingScreen& UIManager::LoadingScreen() {
    return LoadingScreenPanel();
}

SpinnerPanel& UIManager::SpinnerPanel() {
    return Engine::Need(GetPanel<Cubora::SpinnerPanel>(PanelType::SpinnerPanel));
}

UICamera& UIManager::UICamera() const {
    return *_camera;
}

// --- Forth and back

static void OpenOnTop(Panel& panel, PanelOptionsPtr options) {
    // The last sibling is drawn in front of the others.
    panel.GetTransform().SetAsLastSibling();
    panel.Open(std::move(options));
}

// Inner panels branch off before MakeRoomFor, so opening one neither closes the active panel nor
// adds to the way back.
void UIManager::Show(PanelType type, PanelOptionsPtr options) {
    if (!_parent) return;
    Panel* panel = GetPanel(type);
    if (!panel) return DebugVantor::LogError("Panel " + ToString(type) + " null");
    if (panel->IsInnerPanel()) return ShowInner(*panel, std::move(options));
    // Has to run while _activePanel is still the old panel, which it closes and records.
    MakeRoomFor(*panel);
    _activePanel = panel;  // first, so that its inner panels find their host
    OpenOnTop(*panel, std::move(options));
    ShowBackground();
}

void UIManager::ShowAlert(const std::string& message) {
    Show(PanelType::AlertPanel, std::make_shared<AlertPanelOptions>(message));
}

void UIManager::ShowPopUp(UIElement message) {
    auto notice = std::make_shared<PopUpNotificationPanelOptions>();
    notice->UIElement = message;
    Show(PanelType::PopUpNotificationPanel, std::move(notice));
}

// Also in the panel beneath a question.
Panel* UIManager::HostOf(PanelType type) const {
    // The active panel is asked first; otherwise the first open panel in the order of the map that
    // has a place for this type.
    if (_activePanel && _activePanel->InnerPanel(type)) return _activePanel.Get();
    const auto host = std::ranges::find_if(_panels, [type](const auto& entry) {
        return entry.second && entry.second->IsOpen() && entry.second->InnerPanel(type);
    });
    return host == _panels.end() ? nullptr : host->second.Get();
}

// The host's container is filled in before the panel opens. Without a host the panel still opens,
// just without a container.
void UIManager::ShowInner(Panel& panel, PanelOptionsPtr options) {
    Panel* host = HostOf(panel.Type());
    InnerPanelContainer* place = host ? host->InnerPanel(panel.Type()) : nullptr;
    if (place) {
        place->Panel = &panel;
        place->Show = true;
    }
    OpenOnTop(panel, std::move(options));
    // Without parental permission the panel is closed again straight away, while the container
    // keeps its reference and Show stays true.
    if (place && !place->ParentalPermission) panel.Close(false);
    // An overlay stays in front of whatever appears behind it.
    if (_activePanel && _activePanel->CanOverlay() && host != _activePanel)
        _activePanel->GetTransform().SetAsLastSibling();
}

// An ordinary panel closes the one before it, and an overlay leaves an ordinary one open beneath.
// An overlay on an overlay closes just the upper one; an ordinary panel after an overlay closes
// both.
void UIManager::MakeRoomFor(const Panel& next) {
    Engine::Ref<Panel> active = _activePanel;
    if (!active) return;
    if (!next.CanOverlay() || active->CanOverlay()) active->Close(false);
    if (!next.CanOverlay() && active->CanOverlay()) ClosePanelBeneath();
    // Comes last because ClosePanelBeneath reads the latest record, which until here is the panel
    // under the active overlay and not the overlay itself.
    if (active->AddToOpeningHistory()) _openingHistory.push_back({active->Type(), active->PanelParams()});
}

void UIManager::ClosePanelBeneath() {
    if (_openingHistory.empty()) return;
    if (Panel* beneath = GetPanel(_openingHistory.back().Type)) beneath->Close(false);
}

void UIManager::ShowBackground() {
    if (_activePanel) _backgroundPanel->Open(std::make_shared<BackgroundPanelOptions>(_activePanel, _camera));
}

// On the main panel there is nothing to go back to: the menu asks whether to quit, and a world
// opens its menu. Elsewhere the active panel closes and the latest record returns. With an empty
// history the closed panel stays in _activePanel, which ReturnToMainPanel has to allow for.
void UIManager::RaiseBackClicked(bool bySystemButton) {
    Engine::Ref<Panel> closed = _activePanel;
    if (!closed) return;
    if (closed->Type() == GetMainPanelType()) {
        return closed->Type() == PanelType::GameModePanel ? AskToQuit() : Show(PanelType::GameMenuPanel);
    }
    closed->Close(bySystemButton);
    if (_openingHistory.empty()) return;
    Opening previous = std::move(_openingHistory.back());
    _openingHistory.pop_back();
    Panel* panel = GetPanel(previous.Type);
    if (!panel) return;

    if (!panel->IsInnerPanel()) _activePanel = panel;
    // Beneath an overlay it was never closed.
    if (!closed->CanOverlay() || !_activePanel->IsOpen()) OpenOnTop(*_activePanel, previous.Options);
    // A returning overlay needs its ordinary panel behind it. With the history A, Q, where Q is an
    // overlay, Q is taken out and opened on top, then A is opened without being moved to the
    // front. A's record stays for the next step back.
    if (panel->CanOverlay() && !_openingHistory.empty()) {
        Opening beneath = _openingHistory.back();
        if (Panel* host = GetPanel(beneath.Type)) host->Open(beneath.Options);
    }
    ShowBackground();
}

void UIManager::SkipPreviousPanel() {
    if (_openingHistory.empty()) return;
    Panel* skipped = GetPanel(_openingHistory.back().Type);
    _openingHistory.pop_back();
    // Matters when the active panel is an overlay, because the skipped panel is then still open
    // beneath it.
    if (skipped) skipped->Close(false);
}

void UIManager::ReturnToMainPanel() {
    const PanelType main = GetMainPanelType();
    while (_activePanel && _activePanel->Type() != main) {
        // Read before the call, which itself takes a record out. With none left the call can only
        // close the panel, and the loop would not end by itself.
        bool lastStep = _openingHistory.empty();
        RaiseBackClicked(false);
        if (!lastStep) continue;
        // Emptied first, so that Show doesn't record the closed panel as a step to go back to.
        _activePanel = nullptr;
        if (main != PanelType::None) Show(main);
        return;
    }
}

PanelType UIManager::GetMainPanelType() const {
    const std::string& scene = Engine::Scenes::ActiveName();
    if (scene == Constants::SCENE_MENU) return PanelType::GameModePanel;
    return scene == Constants::SCENE_MAIN ? PanelType::PlayerHUDPanel : PanelType::None;
}

static void QuitApplication() {
    MeshBuilder::Finalize();
    GameAnalyticsController::Instance().EndSession();
    Engine::Quit();
}

void UIManager::AskToQuit() {
    Menus::Ask(Localized(UIElement::QuitText), QuitApplication);
}

// --- The panels' area

float UIManager::ParentOffsetFromTop() const {
    return _parent ? std::abs(_parent->SizeDelta().y) : 0;
}

float UIManager::BannerSizeInCanvasPixels() const {
    using namespace Engine::Device;
    // A negative value means not calculated yet; after that the result is kept for the life of the
    // manager.
    if (_bannerSizeInCanvasPixels < 0) {
        _bannerSizeInCanvasPixels = CalculateBannerSizeInCanvasPixels(ScreenWidth(), ScreenHeight(), Dpi());
    }
    return _bannerSizeInCanvasPixels;
}

// The first matching case wins. At 1920 x 1080 and 320 dpi the density is 2 and the height 540 dp,
// so the banner is 50 dp and the result 2 * 50 * 2.25 = 225. The limits belong to the lower step:
// exactly 720 dp gives 50, exactly 400 gives 30.
float UIManager::CalculateBannerSizeInCanvasPixels(int screenWidth, int screenHeight, float dpi) {
    const float density = dpi / 160, heightDp = float(screenHeight) / density;
    if (heightDp == 360) return 202.5f;
    if (screenWidth >= 2 * screenHeight) return 175;
    const float bannerDp = heightDp > 720 ? 90 : heightDp > 400 ? 50 : 30;
    const float size = density * bannerDp * 2.25f;
    return screenHeight == 480 ? size * 2.3f : size;
}

void UIManager::AdjustParent() {
    Helper::AdjustRectTransformForSafeArea(*_parent);
    Helper::AdjustRectTransformForBanner(*_parent);
    // The new size is stored before the comparison, so an early return still leaves _parentSize
    // current and OnUpdate doesn't call again for the same size.
    const Engine::Vector2 before = std::exchange(_parentSize, _parent->Size());
    if (Engine::Approximately(before.x, _parentSize.x) && Engine::Approximately(before.y, _parentSize.y)) return;
    // Goes through a copy, so a panel that makes or drops others while it adjusts can't disturb
    // the loop.
    for (const auto& [type, panel] : std::map(_panels)) {
        if (panel && panel->IsOpen()) panel->AdjustForScreen();
    }
    ParentSizeChanged.Raise(*_parent);
}

// --- Scenes

static void TrySignIn() {
    if (GameServices::Instance().ShouldBeSignedIn()) GameServices::Instance().SignIn();
}

void UIManager::OnMenuInjected() {
    _camera->ChangeFlags(Engine::Camera::ClearMode::Color);
    const bool comics = ComicsPanel::CanShow();
    if (comics) {
        auto options = std::make_shared<ComicsPanelOptions>();
        // With comics, signing in waits until they are closed; otherwise it happens at the end of
        // this method.
        options->OnComicsClosed = [] {
            Instance().Show(PanelType::GameModePanel);
            TrySignIn();
        };
        Show(PanelType::ComicsPanel, std::move(options));
    } else {
        ShowFirstMenuPanel();
    }
    _loadingScreen->Close(false);  // also when the world that it covered ended before it stood
    if (!comics) TrySignIn();
}

// The rating request comes before the remembered way back and leads to the main panel. Otherwise
// the latest record of _menuHistory is opened and the rest becomes the history: from A, B the
// player gets B, with A to go back to.
void UIManager::ShowFirstMenuPanel() {
    if (RateUsPanel::CanShow()) {
        auto options = std::make_shared<RateUsPanelOptions>();
        options->OnRateUsClosed = [] { Instance().Show(PanelType::GameModePanel); };
        return Show(PanelType::RateUsPanel, std::move(options));
    }
    _openingHistory = std::exchange(_menuHistory, {});
    if (_openingHistory.empty()) return Show(PanelType::GameModePanel);
    Opening last = std::move(_openingHistory.back());
    _openingHistory.pop_back();
    Show(last.Type, std::move(last.Options));
}

void UIManager::OnMenuEjected() {
    // Copied before ClearLeftovers empties it. The panel active at this moment isn't in it, so the
    // menu later returns to the one before.
    _menuHistory = _openingHistory;
    ClearLeftovers();
}

void UIManager::OnGameInjected() {
    _camera->ChangeFlags(Engine::Camera::ClearMode::Depth);
}

// Closes the active panel, and the one under an overlay, while the history can still name it; only
// then are panels destroyed and the history emptied.
void UIManager::ClearLeftovers() {
    if (Engine::Ref<Panel> active = _activePanel) {
        active->Close(false);
        if (active->CanOverlay()) ClosePanelBeneath();
    }
    _backgroundPanel->ResetBlur();
    // A copy again, because the loop erases from _panels. Panels that aren't destroyable stay
    // cached for the next scene, and empty entries are removed as well.
    for (const auto& [type, panel] : std::map(_panels)) {
        if (panel && !panel->IsDestroyable()) continue;
        if (panel) {
            panel->GetObject().SetActive(false);  // its services end before the frame does
            Engine::Destroy(&panel->GetObject());
        }
        _panels.erase(type);
    }
    _activePanel = nullptr;
    _openingHistory.clear();
}

}  // namespace Vantor::Cubora
