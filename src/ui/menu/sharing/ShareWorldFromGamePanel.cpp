/*
 * Publishes the running world from inside the game. Open shows the world and starts
 * TakeScreenshot, whose callback hands the texture to OnScreenshotIsReady and so to the flight of
 * the copy into its frame. OnSharePressed ends those routines and starts ShareRoutine, which saves
 * the picture, then the name, and then uploads a copy of the world with the engine paused. The
 * pause doubles as the sign that an upload is under way, and the upload's callback lifts it.
 */
#include "ui/menu/sharing/ShareWorldFromGamePanel.h"

#include "engine/core/Engine.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/ScreenshotCamera.h"
#include "services/GameAnalyticsController.h"
#include "ui/menu/Menus.h"
#include "ui/menu/worlds/WorldCatalogue.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ShareWorldFromGamePanel);

// Null while the world is being left.
static ScreenshotCamera* PlayersScreenshotCamera() {
    const auto player = IServiceLocator::Current().LocalPlayer();
    return player && player->Camera() ? player->Camera()->ScreenshotCamera() : nullptr;
}

// Looks both services up anew and passes over one that is null, because the upload may end long
// after it was started.
static void ResumeAfterSharing() {
    IServiceLocator& locator = IServiceLocator::Current();
    if (auto events = locator.EngineEvents()) events->Pause(false);
    if (auto spawner = locator.SpawnManager()) spawner->Start();
}

void ShareWorldFromGamePanel::Fields(Engine::FieldList& fields) {
    ShareWorldPanel::Fields(fields);
    fields("loadingAnimation", _loadingAnimation)("screenshotAnimated", _screenshotAnimated)("maxT", _maxT);
    fields("screenshotAnimatedFrom", _screenshotAnimatedFrom)("screenshotAnimatedTo", _screenshotAnimatedTo);
}

void ShareWorldFromGamePanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    GameAnalyticsController::Instance().SendSharedWorldUploadGromGame(false);
    ShowWorld(*IServiceLocator::Current().GameData());
    // Ends what an earlier opening may have left running, so that one TakeScreenshot runs at a
    // time.
    StopAllRoutines();
    StartRoutine(TakeScreenshot());
    IServiceLocator& locator = IServiceLocator::Current();
    // Close calls Start without asking this rule again, so it also reaches a spawner that was not
    // stopped here.
    if (Rules::ClockMayStop(*locator.GameData())) locator.SpawnManager()->Stop();
}

void ShareWorldFromGamePanel::Close(bool bySystemButton) {
    // Closing a panel that is not open leaves the camera and the spawner alone.
    if (IsOpen()) {
        if (ScreenshotCamera* camera = PlayersScreenshotCamera()) camera->Disable(true);
        if (auto spawner = IServiceLocator::Current().SpawnManager()) spawner->Start();
    }
    Panel::Close(bySystemButton);  // the routines end with it
}

// --- The picture

Engine::Routine ShareWorldFromGamePanel::TakeScreenshot() {
    Menus::SetShown(*_screenshotAnimated, false);
    Menus::SetShown(*_screenshot, false);
    _loadingAnimation->SetActive(true);
    // Gives the loading animation a frame before the picture is asked for.
    co_yield Engine::NextFrame;
    Engine::Need(PlayersScreenshotCamera())
        .TakeManualScreenshot(true)
        ->Execute([self = Engine::Ref(this)](ScreenshotData& shot) {
            // The picture may come after the panel was closed, and is dropped then.
            if (self && self->IsOpen()) self->OnScreenshotIsReady(shot.Texture);
        });
}

void ShareWorldFromGamePanel::OnScreenshotIsReady(const Engine::Ref<Engine::Texture>& texture) {
    _loadingAnimation->SetActive(false);
    texture->SetFilterMode(Engine::Texture::Filter::Bilinear);
    // Both images share one texture: the still one stays in the frame while the animated one flies
    // towards it.
    for (const auto& image : {_screenshot, _screenshotAnimated}) {
        image->SetTexture(texture);
        Menus::SetShown(*image, true);
    }
    StartRoutine(ScreenshotAnimationRoutine());
}

Engine::Routine ShareWorldFromGamePanel::ScreenshotAnimationRoutine() {
    Engine::RectTransform& flying = *_screenshotAnimated->GetRectTransform();
    const Engine::RectTransform &from = *_screenshotAnimatedFrom, &to = *_screenshotAnimatedTo;
    // Halfway through, at t = 2.5 of 5 seconds, the factor is 0.5 and the copy lies midway between
    // the two rectangles. With a `_maxT` of zero the body never runs, so nothing is divided by it.
    for (float t = 0; t < _maxT; t += Engine::Clock::Delta()) {
        flying.SetOffsetMin(Engine::Lerp(from.OffsetMin(), to.OffsetMin(), t / _maxT));
        flying.SetOffsetMax(Engine::Lerp(from.OffsetMax(), to.OffsetMax(), t / _maxT));
        co_yield Engine::NextFrame;
    }
    Menus::SetShown(*_screenshotAnimated, false);
}

// --- Sharing

void ShareWorldFromGamePanel::OnSharePressed() {
    if (IServiceLocator::Current().EngineEvents()->Paused()) return;  // it is on its way
    GameAnalyticsController::Instance().SendSharedWorldUploadGromGame(true);
    // This may cut the flight short before its last line, so the copy is hidden here by hand.
    StopAllRoutines();
    Menus::SetShown(*_screenshotAnimated, false);
    StartRoutine(ShareRoutine());
}

Engine::Routine ShareWorldFromGamePanel::ShareRoutine() {
    Task saving;
    // An error at the start of saving is logged and shown as a failed upload. Nothing has been
    // paused yet, so nothing has to be resumed.
    if (!LogErrorsOf([&] { saving = Engine::Need(PlayersScreenshotCamera()).SaveScreenshotWorld(true); }))
        co_return ShowOutcome(false, false);
    do co_yield Engine::NextFrame;
    while (saving.Running());
    // A refused name also ends the routine before the pause.
    if (!TrySaveName()) co_return Menus::ShowPopUp(UIElement::WorldNameErrorEngine);

    IServiceLocator& locator = IServiceLocator::Current();
    locator.EngineEvents()->Pause(true);
    // Copied after TrySaveName, so that the upload carries the new name.
    const std::shared_ptr<GameData> world = _gameData->Copy();
    auto onProgress = [self = Engine::Ref(this), world, startedAt = Engine::Clock::RealNow()](
                          UploadSharedWorldPhase phase, bool success, bool preventMessage) {
        // Success in an earlier phase is mere progress. A failure in any phase goes on to the
        // lines below.
        if (success && phase != UploadSharedWorldPhase::Final) return;
        // Comes before the check of the panel, so the game goes on even if the panel has gone.
        ResumeAfterSharing();
        if (success && self && self->IsOpen()) {
            GoBack();
            GoBack();  // past the game's menu
        }
        ShowOutcome(success, preventMessage);
        Report(*world, startedAt, success);
    };
    WorldCatalogue::Controller().Upload(locator, world, true, onProgress);
}

}  // namespace Vantor::Cubora
