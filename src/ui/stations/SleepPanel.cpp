/*
 * Plays a night of five seconds while the player lies in bed, blending two colours and turning a
 * dial. Open starts the routine PassNight, which calls ShowProgress once a frame. The end of the
 * animation does not close the panel; that waits for OnSleepFinish of the bed manager.
 */
#include "ui/stations/SleepPanel.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "tileentities/BedManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/parts/SleepManager.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SleepPanel);

namespace {

constexpr float NightSeconds = 5, DialAngle = 20;

// Slow at both ends and fast in the middle. The halves meet at 0.5: 0.25 gives 8 * 0.0039 = 0.031,
// 0.5 gives 1 - 8 * 0.0625 = 0.5, and 0.75 gives 0.969.
float EaseQuartic(float t) {
    return t < 0.5f ? 8 * std::pow(t, 4.0f) : 1 - 8 * std::pow(t - 1, 4.0f);
}

BedManager& BedsOfTheWorld() {
    return *IServiceLocator::Current().TileEntityManager()->BedManager();
}

}  // namespace

void SleepPanel::Fields(Engine::FieldList& fields) {
    fields("dayNightCyclePivot", _dayNightCyclePivot)("cancelSleep", _cancelSleep);
    fields("coloredBackground", _coloredBackground)("coloredLight", _coloredLight);
    fields("backgroundSleepColor", _backgroundSleepColor)("backgroundAwakeColor", _backgroundAwakeColor);
    fields("highlightSleepColor", _highlightSleepColor)("highlightAwakeColor", _highlightAwakeColor);
}

void SleepPanel::OnCreate() {
    _cancelSleep->clicked.Add(this, [] { BedsOfTheWorld().CancelSleep(IServiceLocator::Current().LocalPlayer()); });
}

void SleepPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    BedsOfTheWorld().OnSleepFinish.Add(WhileOpen(), [](bool) { UIManager::Instance().ReturnToMainPanel(); });
    StartRoutine(PassNight());
}

void SleepPanel::Close(bool bySystemButton) {
    // The night may be only half over; a routine left running would compete with that of the next
    // opening.
    StopAllRoutines();
    Panel::Close(bySystemButton);
}

Engine::Routine SleepPanel::PassNight() {
    for (float passed = 0; passed < NightSeconds; passed += Engine::Clock::Delta()) {
        _cancelSleep->SetInteractable(passed <= SleepManager::CanGetUpTime);
        ShowProgress(passed / NightSeconds);
        co_yield Engine::NextFrame;
    }
    // The loop ends before it shows the full value, as frame times seldom add up to exactly
    // NightSeconds.
    ShowProgress(1);
}

void SleepPanel::ShowProgress(float progress) {
    _coloredBackground->SetColor(Lerp(_backgroundSleepColor, _backgroundAwakeColor, progress));
    _coloredLight->SetColor(Lerp(_highlightSleepColor, _highlightAwakeColor, progress));
    // Maps 0..1 to -20..20 degrees: a progress of 0.25 gives 20 * (0.0625 - 1) = -18.75, and 0.5
    // stands upright at 0.
    _dayNightCyclePivot->SetLocalRotation(Engine::Quat::Euler(0, 0, DialAngle * (2 * EaseQuartic(progress) - 1)));
}

}  // namespace Vantor::Cubora
