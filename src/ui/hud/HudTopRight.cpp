/*
 * Decides which buttons stand in the upper right corner and slides that group and the compass
 * strip in and out. Two functions settle the resting state, CheckTopRightGroup and
 * CheckTopCenterGroup; the toggles start a slide, and its callback runs the matching check at the
 * end. Open has to come before the checks and the buttons that need the player, since it stores
 * the pointer they use. The kind of world is read once, in OnCreate.
 */
#include "ui/hud/HudTopRight.h"

#include "engine/ui/Layout.h"
#include "environment/WeatherController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "ui/UIManager.h"
#include "ui/hud/HudOptions.h"
#include "ui/hud/WeatherPanel.h"
#include "ui/map/CompassViewer.h"
#include "ui/menu/Menus.h"
#include "ui/quests/QuestButton.h"
#include "ui/wiki/WikiPanelOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(HudTopRight);

constexpr Engine::Vector2 RIGHT_TOP_OFFSET{-20, -20}, CENTER_TOP_OFFSET{0, -20};
constexpr int CameraTypeCount = 3;

template <class Options>
static void ShowFor(PanelType type, IClientPlayerController* player) {
    auto options = std::make_shared<Options>();
    options->Player = player;
    UIManager::Instance().Show(type, std::move(options));
}

static void OfferIf(bool allowed, Engine::Button& button, PanelType leadsTo) {
    button.GetObject().SetActive(allowed && UIManager::HasPanel(leadsTo));
}

static bool HasActiveChild(const Engine::SceneObject& container) {
    // Asks for the children's own flags, so a container that was switched off while folded can
    // still report that it has something to show.
    return std::ranges::any_of(container.GetTransform().Children(),
                               [](Engine::Transform* child) { return child->GetObject().ActiveSelf(); });
}

void HudTopRight::Fields(Engine::FieldList& fields) {
    fields("stateToggle", _stateToggle)("stateImage", _stateImage);
    fields("stateShowSprite", _stateShowSprite)("stateHideSprite", _stateHideSprite);
    fields("menuButton", _menuButton)("cameraViewButton", _cameraViewButton)("mapButton", _mapButton);
    fields("wikiButton", _wikiButton)("itemShopButton", _itemShopButton)("blueprintButton", _blueprintButton);
    fields("survivalContainer", _survivalContainer)("creativeContainer", _creativeContainer);
    fields("commonContainer", _commonContainer)("weatherViewer", _weatherViewer);
    fields("compassToggle", _compassToggle)("compassHideButton", _compassHideButton)("topCenterRect", _topCenterRect);
    fields("questButton", _questButton)("compassViewer", _compassViewer);
}

void HudTopRight::OnCreate() {
    _world = HudWorld::Current();
    // Has to be read before the first Place, which moves the group away from where the template
    // put it.
    _stateStartPosition = GetRectTransform()->AnchoredPosition();
    BindButtons();
    BindCompass();
    if (_world.Creative || _world.Shared || _world.Multiplayer) {
        // Emptying the field as well as hiding the button makes the later null checks skip quests
        // altogether.
        std::exchange(_questButton, nullptr)->GetObject().SetActive(false);
    }
    _stateToggle->valueChanged.Add(this, &HudTopRight::SlideTopRightGroup);
}

void HudTopRight::BindButtons() {
    const bool weakDevice = IServiceLocator::Current().GameSettings()->Performance() == DevicePerformance::ExtraLow;
    OfferIf(!weakDevice, *_blueprintButton, PanelType::BlueprintsBannersPanel);
    OfferIf(Menus::HasServer(), *_itemShopButton, PanelType::ItemShopSurvivalPanel);
    OfferIf(!_world.Minigame, *_wikiButton, PanelType::WikiPanel);
    if (_world.Multiplayer) _cameraViewButton->GetObject().SetActive(true);

    _menuButton->clicked.Add(this, [] { UIManager::Instance().Show(PanelType::GameMenuPanel); });
    _blueprintButton->clicked.Add(this, [] { UIManager::Instance().Show(PanelType::BlueprintsBannersPanel); });
    _wikiButton->clicked.Add(
        this, [] { UIManager::Instance().Show(PanelType::WikiPanel, std::make_shared<WikiPanelOptions>()); });
    _itemShopButton->clicked.Add(
        this, [this] { ShowFor<ItemShopPanelOptions>(PanelType::ItemShopSurvivalPanel, _player.Get()); });
    _mapButton->clicked.Add(this, [this] { ShowFor<MinimapPanelOptions>(PanelType::MinimapPanel, _player.Get()); });
    _cameraViewButton->clicked.Add(this, [] {
        IGameSettings& settings = *IServiceLocator::Current().GameSettings();
        // Steps round the camera types: 0, 1, 2, then (2 + 1) % 3 = 0 again.
        settings.SetCamType((settings.CamType() + 1) % CameraTypeCount);
    });
}

void HudTopRight::Open(IClientPlayerController& player) {
    _player = &player;
    if (_questButton) _questButton->Init(player.QuestsJournal());
    if (!_world.Minigame) _compassViewer->Init(player);
    CheckTopRightGroup();
    CheckTopCenterGroup();
}

void HudTopRight::Close() {
    if (_questButton) _questButton->Dispose();
    // Without this, the next Start could take a slide that ended with the panel for one still
    // running and begin partway.
    _topRightSlide.Forget();
    _compassSlide.Forget();
}

// --- Folding

void HudTopRight::CheckTopRightGroup() {
    const bool upperWorld = _player->PlayerData()->DimensionType == DimensionType::Upper;
    OfferIf(upperWorld && !_world.Downloaded && !_world.Minigame, *_mapButton, PanelType::MinimapPanel);

    const bool folds = !_world.Multiplayer && HasAnythingToFold();
    _stateToggle->GetObject().SetActive(folds);
    // A group that cannot fold has to stay unfolded. Setting the toggle silently keeps that from
    // starting a slide, which would end in this method again.
    if (!folds) _stateToggle->SetOnSilently(true);
    const bool on = _stateToggle->IsOn(), alone = on && !_world.Multiplayer;
    _creativeContainer->SetActive(alone && _world.Creative && HasActiveChild(*_creativeContainer));
    _survivalContainer->SetActive(alone && !_world.Creative && HasActiveChild(*_survivalContainer));
    _commonContainer->SetActive(on && HasActiveChild(*_commonContainer));
    auto weather = IServiceLocator::Current().WeatherController();
    // Weather needs more than an unfolded group: the upper dimension, no multiplayer, the
    // controller's creative mode and a device on which weather is not disabled.
    _weatherViewer->Activate(alone && upperWorld && weather->CreativeMode() && !weather->IsWeatherDisabledOnDevice());
    if (_questButton) _questButton->Setup(on);
    Place(on);
}

bool HudTopRight::HasAnythingToFold() const {
    return HasActiveChild(*_commonContainer) || WeatherPanel::IsWeatherEnabled() ||
           HasActiveChild(*(_world.Creative ? _creativeContainer : _survivalContainer));
}

void HudTopRight::HideWeather() {
    _weatherViewer->Activate(false);
}

void HudTopRight::Place(bool unfolded) {
    Engine::RectTransform& group = *GetRectTransform();
    // The unfolded position depends on the width, which changes with the buttons that are active,
    // so the layout is rebuilt first. At a width of 200 the group goes to x = -200 - 20 = -220.
    Engine::Layout::Rebuild(group);
    group.SetAnchoredPosition((unfolded ? Engine::Vector2{-group.Width(), 0} : _stateStartPosition) + RIGHT_TOP_OFFSET);
}

void HudTopRight::SlideTopRightGroup(bool unfolded) {
    _stateImage->SetSprite(unfolded ? _stateHideSprite : _stateShowSprite);
    // Before unfolding, the contents are switched on so that they are seen sliding in and count
    // towards the width. When folding they stay on until the callback, or they would vanish before
    // the group has moved.
    if (unfolded) CheckTopRightGroup();
    Engine::RectTransform& group = *GetRectTransform();
    const Engine::Vector2 in = Engine::Vector2{-group.Width(), 0} + RIGHT_TOP_OFFSET,
                          out = _stateStartPosition + RIGHT_TOP_OFFSET;
    _topRightSlide.Start(*this, group, unfolded ? out : in, unfolded ? in : out, [this] { CheckTopRightGroup(); });
}

// --- The compass

void HudTopRight::BindCompass() {
    const bool offered = !_world.Minigame;
    _compassToggle->GetObject().SetActive(offered);
    // Restores the saved choice without a slide. In a minigame the toggle is off, yet the silent
    // call leaves the preference untouched for other worlds.
    _compassToggle->SetOnSilently(offered && PrefsManager::I().ShowCompass.Get());
    _compassToggle->valueChanged.Add(this, &HudTopRight::SlideTopCenterGroup);
    // Goes through the toggle rather than hiding the strip directly, so that the choice is saved
    // and the slide runs.
    _compassHideButton->clicked.Add(this, [this] { _compassToggle->SetOn(false); });
}

void HudTopRight::CheckTopCenterGroup() {
    const bool on = _compassToggle->IsOn();
    // While off, the strip is parked higher by its own height: a strip 60 high rests at y = 60,
    // and at y = -20 when shown.
    _topCenterRect->SetAnchoredPosition(on ? CENTER_TOP_OFFSET : Engine::Vector2{0, _topCenterRect->Height()});
    ShowCompass(on);
}

void HudTopRight::ShowCompass(bool shown) {
    _compassHideButton->GetObject().SetActive(shown);
    _compassViewer->Activate(shown);
}

void HudTopRight::SlideTopCenterGroup(bool shown) {
    PrefsManager::I().ShowCompass.Set(shown);
    // The compass is on during both directions, so that it is seen leaving too.
    // CheckTopCenterGroup switches it off once the slide has ended.
    ShowCompass(true);
    const Engine::Vector2 away{0, _topCenterRect->Height()};
    _compassSlide.Start(*this, *_topCenterRect, shown ? away : CENTER_TOP_OFFSET, shown ? CENTER_TOP_OFFSET : away,
                        [this] { CheckTopCenterGroup(); });
}

}  // namespace Vantor::Cubora
