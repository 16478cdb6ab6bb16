/*
 * Plays one track after another: a track that leaves the Playing state sets off the next. The
 * first request goes through Init, which starts a track once the list is there. Requests made
 * during that wait change nothing; later ones find the state Idle or Playing and act at once.
 */
#include "environment/sound/PlayerBackgroundMusicController.h"

#include "environment/ISoundManager.h"
#include "environment/sound/AudioSourceData.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

void PlayerBackgroundMusicController::Play() {
    if (_state != BackgroundMusicType::Playing) PlayNextTrack();
}

void PlayerBackgroundMusicController::PlayNextTrack() {
    if (_state == BackgroundMusicType::NotInitialized) return Init();
    if (_state == BackgroundMusicType::Playing) {
        EndTrack();
        _state = BackgroundMusicType::Idle;
    }
    if (_state == BackgroundMusicType::Idle) StartTrack();
}

void PlayerBackgroundMusicController::Stop() {
    // Without its callback, a list that arrives late starts nothing.
    _listLoaded.Clear();
    if (_state == BackgroundMusicType::Playing) EndTrack();
}

void PlayerBackgroundMusicController::Init() {
    _state = BackgroundMusicType::Initializing;
    _listLoaded.Add([this] {
        _state = BackgroundMusicType::Idle;
        StartTrack();
    });
    ISoundManager& sounds = *_container->SoundsManager();
    sounds.BackgroundMusicIsLoaded() ? _listLoaded.Raise() : sounds.LoadBackgroundMusic(_listLoaded.Weak());
}

void PlayerBackgroundMusicController::StartTrack() {
    ISoundManager& sounds = *_container->SoundsManager();
    SoundHandler handler = sounds.PlayRandomBackgroundMusic(
        [this](const std::string& name) { return std::ranges::count(_trackHistory, name) > 0; });
    // The state stays Idle here, so a later Play tries again.
    if (!handler) return;
    handler->Execute([&](AudioSourceData& track) {
        sounds.MuteBackgroundMusic(Mute);
        track.StateChanged.Add(this, &PlayerBackgroundMusicController::OnTrackStateChanged);
        AddTrackToHistory(track.Id());
    });
    _state = BackgroundMusicType::Playing;
}

void PlayerBackgroundMusicController::EndTrack() {
    // Has to come before the clearing: a track cut off while Playing could otherwise report it,
    // and OnTrackStateChanged would start the next one.
    DropSubscriptions();
    _container->SoundsManager()->CleareBackgroundMusic();
}

void PlayerBackgroundMusicController::OnTrackStateChanged(AudioSourceData&, AudioSourceStateType oldState) {
    if (oldState == AudioSourceStateType::Playing) PlayNextTrack();
}

void PlayerBackgroundMusicController::AddTrackToHistory(std::string_view id) {
    _trackHistory.emplace_back(id);
    if (_trackHistory.size() > MaxTrackHistoryLength) _trackHistory.pop_front();
}

}  // namespace Vantor::Cubora
