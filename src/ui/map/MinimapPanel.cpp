/*
 * Shows the live world as a map: Open changes how the world is drawn, switches on a camera and
 * overlay of its own, and starts a routine that cuts the surface once chunks are ready. Late
 * updates keep the camera on the player, while pointer events turn or zoom it. Close has to undo
 * all of this, since world, culling and daylight are shared with the game.
 */
#include "ui/map/MinimapPanel.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Device.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/hud/HudOptions.h"
#include "ui/map/MinimapCamera.h"
#include "world/generation/IGenerator.h"
#include "world/render/WorldCuller.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinimapPanel);

constexpr float ZoomOfAWheelStep = 5;
// Of a drag across the whole screen.
constexpr float YawOfTheWidth = 360, PitchOfTheHeight = 180;

// Without fog, culling and night, or as the player sees it.
static void ShowWorldAsMap(bool asMap) {
    IServiceLocator& locator = IServiceLocator::Current();
    Engine::Graphics::Fog().enabled = !asMap;
    locator.WorldCuller()->SetCullingIsOn(!asMap);
    locator.DayNightTime()->ChangeAlwaysDayTmp(asMap);
}

// --- Life

void MinimapPanel::Fields(Engine::FieldList& fields) {
    fields("cameraTemplate", _cameraTemplate)("overlayCanvasTemplate", _overlayCanvasTemplate);
}

void MinimapPanel::OnCreate() {
    _camera = Engine::Instantiate(_cameraTemplate);
    _overlayCanvas = Engine::Instantiate(*_overlayCanvasTemplate);
}

void MinimapPanel::OnDestroy() {
    if (_camera) Engine::Destroy(&_camera->GetObject());
    if (_overlayCanvas) Engine::Destroy(_overlayCanvas.Get());
}

void MinimapPanel::Open(PanelOptionsPtr options) {
    ShowWorldAsMap(true);
    Panel::Open(std::move(options));
    // Set before the routine and FollowPlayer below, which both read it. Options without a player
    // panel record are not accepted.
    _player = Engine::Need(Options<MinimapPanelOptions>().get()).Player;
    _startTime = Engine::Clock::RealNow();
    _camera->GetObject().SetActive(true);
    _overlayCanvas->SetActive(true);
    GameAnalyticsController::Instance().SendMiniMapEvent(MiniMapAnalyticsEvent::Open);
    StartRoutine(ShowSurface());
    // Places the camera at once instead of waiting for the next late update.
    FollowPlayer();
}

Engine::Routine MinimapPanel::ShowSurface() {
    IServiceLocator& locator = IServiceLocator::Current();
    // The spinner opens only if chunks are pending, and the loop then yields a frame at a time
    // until none are.
    if (locator.Generator()->WaitingForCreateChunks() > 0) UIManager::Instance().SpinnerPanel().Open(nullptr);
    while (locator.Generator()->WaitingForCreateChunks() > 0) co_yield Engine::NextFrame;
    UIManager::Instance().SpinnerPanel().Close(false);
    const int radius = MinimapSections::RadiusFor(locator.GameSettings()->RenderDistance());
    _sections.ShowSurface(*locator.World(), _player->CurrentPosChunk(), radius);
}

void MinimapPanel::Close(bool bySystemButton) {
    // A second Close must not restore the world or send the events again.
    if (!IsOpen()) return;
    IServiceLocator& locator = IServiceLocator::Current();
    // Stopped first, or ShowSurface could resume later and cut the world after it was restored. It
    // may be stopped while waiting, so the spinner is closed here too.
    StopAllRoutines();
    UIManager::Instance().SpinnerPanel().Close(false);
    _sections.Restore(*locator.World());
    ShowWorldAsMap(false);
    // Needs culling to be on again, and the player, who is forgotten on the next line.
    if (_player) locator.WorldCuller()->UpdatePosition(_player->TrPosition(), true);
    _player = nullptr;
    // Fingers still down at closing would otherwise hold their places at the next opening.
    _fingers = {};
    _zoom = false;
    _camera->GetObject().SetActive(false);
    _overlayCanvas->SetActive(false);
    Panel::Close(bySystemButton);
    GameAnalyticsController::Instance().SendMiniMapEvent(MiniMapAnalyticsEvent::Close);
    FirebaseAnalyticsController::Instance().SendMapQuit(int64_t(Engine::Clock::RealNow() - _startTime));
}

void MinimapPanel::OnLateUpdate() {
    FollowPlayer();
}

void MinimapPanel::FollowPlayer() {
    if (!_player) return;
    _camera->LookAt(_player->TrPosition());
    _camera->PlaceMark(_player->TrPosition());
}

// --- Fingers

std::optional<MinimapPanel::Finger>* MinimapPanel::FindFinger(int id) {
    for (auto& finger : _fingers) {
        if (finger && finger->Id == id) return &finger;
    }
    return nullptr;
}

void MinimapPanel::OnPointerDown(Engine::PointerEvent& event) {
    // The first place is preferred, else the second; with both taken, a third finger is ignored.
    std::optional<Finger>& free = _fingers[_fingers[0] ? 1 : 0];
    if (!free) free = Finger{event.finger, event.position};
}

void MinimapPanel::OnDrag(Engine::PointerEvent& event) {
    auto& [first, second] = _fingers;
    std::optional<Finger>* dragged = FindFinger(event.finger);
    // Stays set until both fingers are lifted, so the one that remains after a pinch does not turn
    // the map.
    if (first && second) _zoom = true;
    if (!_zoom) {
        // On a screen 1920 wide, a drag of 480 to the right adds 90 degrees of yaw. A positive
        // vertical delta lowers the pitch.
        _camera->Turn(-event.delta.y * PitchOfTheHeight / float(Engine::Device::ScreenHeight()),
                      event.delta.x * YawOfTheWidth / float(Engine::Device::ScreenWidth()));
    } else if (first && second && dragged) {
        const Engine::Vector2 other = (dragged == &first ? second : first)->Position;
        // New distance less old: with the other finger at 100, a move from 300 to 350 gives 250 -
        // 200 = 50, and spreading zooms in.
        const float spread = Engine::Distance(event.position, other) - Engine::Distance((*dragged)->Position, other);
        _camera->ZoomIn(spread * Engine::Clock::Delta());
    }
    // Stored only now, since the spread above needs the former position. It is kept while turning
    // too, so a pinch begins from where the finger really is.
    if (dragged) (*dragged)->Position = event.position;
}

void MinimapPanel::OnPointerUp(Engine::PointerEvent& event) {
    if (std::optional<Finger>* lifted = FindFinger(event.finger)) lifted->reset();
    if (!_fingers[0] && !_fingers[1]) _zoom = false;
}

void MinimapPanel::OnScroll(Engine::PointerEvent& event) {
    // Two steps forward take 10 off the camera's size, within the limits of ZoomIn.
    _camera->ZoomIn(event.scroll * ZoomOfAWheelStep);
}

}  // namespace Vantor::Cubora
