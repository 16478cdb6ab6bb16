/*
 * Runs one pooled sound as a small state machine. Init readies the engine's source, Play starts
 * it, and OnTimeUpdated moves it on by the mixer's clock. Every change of state goes through
 * SetState, which tells the listeners. Play reads the source and the mixer unchecked, so Init has
 * to come first after each stay in the pool.
 */
#include "environment/sound/AudioSourceData.h"

#include "engine/audio/AudioSource.h"
#include "environment/ISoundManager.h"

namespace Vantor::Cubora {

namespace {
constexpr float MaxLoopDelay = 3600;
}

AudioSourceData::AudioSourceData(Engine::Transform* parent) : _parent(parent) {}

AudioSourceData::~AudioSourceData() {
    Dispose();
}

void AudioSourceData::Init(const Engine::Ref<Engine::AudioClip>& clip, const SoundPlay& play, const SoundMixer& mixer) {
    if (!_source) CreateSource(clip, play);
    _mixer = &mixer;
    _loopDelay.reset();
    // With a delay the engine's own loop stays off and OnTimeUpdated repeats the clip: 2 seconds
    // long, delay 0.2, started at 10, it waits from just after 12 and restarts just after 12.2.
    if (play.IsLoop && play.LoopDelay) _loopDelay = Engine::Clamp(*play.LoopDelay, 0.0f, MaxLoopDelay);

    _source->GetTransform().SetPosition(play.WorldPos);
    _source->SetPitch(play.Pitch);
    _source->SetMaxDistance(play.MaxDistance);
    _source->SetSpatialBlend(play.SpatialBlend);
    _source->SetLoop(play.IsLoop && !_loopDelay);
    SetVolume(1);
}

void AudioSourceData::CreateSource(const Engine::Ref<Engine::AudioClip>& clip, const SoundPlay& play) {
    _name = clip->name;
    _source = Engine::SceneObject::Create(_name, _parent.Get())->AddComponent<Engine::AudioSource>();
    _source->SetClip(clip);
    _clipLength = clip->Length();
    _guid = Orbweave::Guid::NewGuid();
    _baseVolume = play.Volume;
    _isMusic = play.IsMusic;
}

void AudioSourceData::Play() {
    _source->Play();
    _stopTime = _mixer->Time + _clipLength;
    SetState(AudioSourceStateType::Playing);
}

void AudioSourceData::Stop(bool waitForEnd) {
    if (waitForEnd) return SetState(AudioSourceStateType::Stopping);
    if (_source) _source->Stop();
    SetState(AudioSourceStateType::Stopped);
}

void AudioSourceData::Mute(bool muted) {
    if (_source) _source->SetMuted(muted);
}

void AudioSourceData::SetVolume(float ratio) {
    if (!_source || !_mixer) return;
    _source->SetVolume(_baseVolume * ratio * _mixer->SoundVolume * (_isMusic ? _mixer->MusicVolume : 1));
}

void AudioSourceData::OnTimeUpdated() {
    using enum AudioSourceStateType;
    if (_state == Stopping) {
        if (!_source || !_source->IsPlaying()) SetState(Stopped);
    } else if (_state == Playing) {
        // A loop without a delay also goes to Stopping after one clip length, and stays there
        // while the engine repeats it.
        if (_mixer->Time > _stopTime) SetState(_loopDelay ? Waiting : Stopping);
    } else if (_state == Waiting) {
        if (_mixer->Time > _stopTime + *_loopDelay) Play();
    }
}

void AudioSourceData::SetState(AudioSourceStateType state) {
    // The new state is stored before the event is raised, so a listener reads it from State() and
    // gets the old one as an argument.
    if (state != _state) StateChanged.Raise(*this, std::exchange(_state, state));
}

void AudioSourceData::Dispose() {
    DropSubscriptions();
    StateChanged.Clear();
    if (!_source) return;
    _source->Stop();
    Engine::Destroy(&_source->GetObject());
    _source = nullptr;
}

void AudioSourceData::OnGetFromPool() {
    if (_source) _source->GetObject().SetActive(true);
}

void AudioSourceData::OnPutToPool() {
    // Listeners hear of this too: a record put away in the middle of playing reports Playing as
    // its old state.
    SetState(AudioSourceStateType::None);
    DropSubscriptions();
    _mixer = nullptr;
    if (_source) _source->GetObject().SetActive(false);
}

}  // namespace Vantor::Cubora
