#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

class AudioSourceData;
enum class AudioSourceStateType;
class INetworkPlayer;
class IServiceLocator;

enum class BackgroundMusicType { Disabled = 0, NotInitialized = 1, Initializing = 2, Idle = 3, Playing = 4 };

// The music of minigames: one random track after another, and none of the last three.
class PlayerBackgroundMusicController : public Engine::Subscriber {
public:
    static constexpr size_t MaxTrackHistoryLength = 3;

    PlayerBackgroundMusicController(IServiceLocator* container, const INetworkPlayer*) : _container(container) {}

    BackgroundMusicType State() const { return _state; }
    // Counts from the next track on.
    bool Mute = false;

    void Play();
    void PlayNextTrack();
    // For the rest of this world.
    void Stop();

private:
    void Init();
    void StartTrack();
    void EndTrack();
    void OnTrackStateChanged(AudioSourceData& source, AudioSourceStateType oldState);
    void AddTrackToHistory(std::string_view id);

    IServiceLocator* _container;
    BackgroundMusicType _state = BackgroundMusicType::NotInitialized;
    std::deque<std::string> _trackHistory;
    Engine::Event<> _listLoaded;  // lets the answer miss a controller that is gone
};

}  // namespace Vantor::Cubora
