/*
 * Plays the comic and records how it ended. Open hides the banner, then starts the skip button's
 * fade and a timer. The timer, the skip button and the step past the last page all lead to End,
 * where the first to come counts. Close brings the banner back.
 */
#include "ui/menu/comics/ComicsPanel.h"

#include "frame/tasks/Deferred.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ComicsPanel);

void ComicsPanel::Fields(Engine::FieldList& fields) {
    _playback.Fields(fields);
    fields("skipButtonAppearTime", _skipButtonAppearTime);
}

void ComicsPanel::OnCreate() {
    _playback.SkipButton->GetObject().SetActive(false);
    _playback.SkipButton->clicked.Add(this, &ComicsPanel::OnComicsSkipped);
    _playback.NextButton->clicked.Add(this, &ComicsPanel::NextButtonClicked);
}

void ComicsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    _options = Options<ComicsPanelOptions>();
    GameAnalyticsController::Instance().SendWatchComics(true);
    AdvertisingController::Instance().HideBanner(true);
    // Turns seconds into alpha a second: 2 seconds give a speed of 0.5.
    StartRoutine(_playback.FadeInSkipButton(1 / _skipButtonAppearTime));
    Utils::DeferredCall(*this, ComicsPlayback::Seconds, [this] { OnComicsWatched(); });
}

void ComicsPanel::Close(bool bySystemButton) {
    // Leaving with the system's button counts as skipping, except from the settings, where it
    // records nothing.
    if (bySystemButton && _options && !_options->IsFromSettings) OnComicsSkipped();
    Panel::Close(bySystemButton);
    StopAllRoutines();
    AdvertisingController::Instance().ShowBanner(true);
}

void ComicsPanel::NextButtonClicked() {
    if (!_playback.TurnToNextPage()) OnComicsWatched();
}

void ComicsPanel::End(Outcome outcome) {
    // Emptied before the callback, which may close the panel and so come back here through Close.
    const auto options = std::exchange(_options, nullptr);
    if (!options) return;
    GameAnalyticsController::Instance().SendComicsWatched(outcome == Outcome::Watched);
    PrefsManager::I().ComicsWatched.Set(outcome == Outcome::Watched);
    PrefsManager::I().ComicsSkiped.Set(outcome == Outcome::Skipped);
    if (options->OnComicsClosed) options->OnComicsClosed();
}

}  // namespace Vantor::Cubora
