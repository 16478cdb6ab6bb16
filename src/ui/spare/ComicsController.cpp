/*
 * Runs a comic until it is skipped, paged through or timed out. Each way leads to End, which
 * raises one of the two events and destroys the object.
 */
#include "ui/spare/ComicsController.h"

#include "engine/core/SceneObject.h"
#include "engine/input/Input.h"
#include "frame/tasks/Deferred.h"
#include "services/AdvertisingController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ComicsController);

void ComicsController::Fields(Engine::FieldList& fields) {
    _playback.Fields(fields);
    fields("skipButtonAppearSpeed", _skipButtonAppearSpeed);
}

void ComicsController::OnCreate() {
    _playback.SkipButton->GetObject().SetActive(false);
}

void ComicsController::OnStart() {
    _playback.SkipButton->clicked.Add(this, &ComicsController::OnSkipButton);
    _playback.NextButton->clicked.Add(this, &ComicsController::NextButtonClicked);
    AdvertisingController::Instance().HideBanner(true);
    StartRoutine(_playback.FadeInSkipButton(_skipButtonAppearSpeed));
    // Running out the time counts as watched, just like turning past the last page.
    Utils::DeferredCall(*this, ComicsPlayback::Seconds, [this] { OnVideoEnded(); });
}

void ComicsController::OnUpdate() {
    if (Engine::Input::KeyDown(Engine::Key::Escape)) OnSkipButton();
}

void ComicsController::OnDestroy() {
    // Done here and not in End, so the banner also returns when something else destroys the
    // object.
    AdvertisingController::Instance().ShowBanner(true);
}

void ComicsController::NextButtonClicked() {
    if (!_playback.TurnToNextPage()) OnVideoEnded();
}

void ComicsController::End(Engine::Event<>& outcome) {
    StopAllRoutines();
    // Listeners are told before the object is destroyed.
    outcome.Raise();
    Engine::Destroy(&GetObject());
}

}  // namespace Vantor::Cubora
