#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "common/DataHandler.h"
#include "common/pools/IPoolable.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "shared/types/Guid.h"

namespace Engine {
class AudioClip;
class AudioSource;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

struct SoundPlay;

enum class AudioSourceStateType { None = 0, Stopping = 1, Stopped = 2, Playing = 3, Waiting = 4 };

// What all playing sounds follow.
struct SoundMixer {
    float Time = 0;         // seconds
    float SoundVolume = 1;  // of everything, music included
    float MusicVolume = 1;
};

// One sound or tune that plays. The clip, the volume and the id of its first play stay with it. Main thread.
class AudioSourceData : public Pool::IPoolable, public Engine::Subscriber {
public:
    explicit AudioSourceData(Engine::Transform* parent);
    ~AudioSourceData() override;

    // The name of its clip; empty until it has played one.
    virtual std::string_view Id() const { return _name; }
    const Orbweave::Guid& Guid() const { return _guid; }
    AudioSourceStateType State() const { return _state; }
    // With the state that it left.
    Engine::Event<AudioSourceData&, AudioSourceStateType> StateChanged;

    // The mixer has to last until the record is back in its pool.
    void Init(const Engine::Ref<Engine::AudioClip>& clip, const SoundPlay& play, const SoundMixer& mixer);
    void Play();
    void Stop(bool waitForEnd);
    void Mute(bool muted);
    // A part of the volume that it was started with.
    void SetVolume(float ratio);
    void OnTimeUpdated();
    void Dispose();

    void OnGetFromPool() override;
    void OnPutToPool() override;

private:
    void CreateSource(const Engine::Ref<Engine::AudioClip>& clip, const SoundPlay& play);
    void SetState(AudioSourceStateType state);

    Orbweave::Guid _guid;
    AudioSourceStateType _state = AudioSourceStateType::None;
    Engine::Ref<Engine::Transform> _parent;
    Engine::Ref<Engine::AudioSource> _source;
    const SoundMixer* _mixer = nullptr;
    std::string _name;
    float _clipLength = 0;
    float _baseVolume = 1;
    bool _isMusic = false;
    std::optional<float> _loopDelay;  // only of a loop that the record repeats by itself
    float _stopTime = 0;
};

}  // namespace Vantor::Cubora
