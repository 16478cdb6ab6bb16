#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioDevice.h"
#include "engine/core/Component.h"

namespace Engine {

// Plays clips where its object is. Without a sound device a clip still runs its time. A deactivated source is silent.
class AudioSource final : public Component {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    const Ref<AudioClip>& Clip() const { return _clip; }
    void SetClip(Ref<AudioClip> clip);
    // From the start, also when it plays already.
    void Play();
    // A clip beside the source's own, never looped; `volume` is a part of the source's.
    void PlayOnce(Ref<AudioClip> clip, float volume = 1);  // for tests
    void Stop();
    bool IsPlaying() const { return !_voices.empty(); }

    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }
    void SetMuted(bool muted) { _muted = muted; }
    float Volume() const { return _volume; }
    void SetVolume(float volume) { _volume = Clamp01(volume); }
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch) { _pitch = std::max(pitch, 0.01f); }
    // Silent from here on.
    float MaxDistance() const { return _maxDistance; }
    void SetMaxDistance(float distance) { _maxDistance = std::max(distance, 0.01f); }
    // 0: heard the same everywhere; 1: at its place in the world.
    float SpatialBlend() const { return _spatialBlend; }
    void SetSpatialBlend(float blend) { _spatialBlend = blend; }

private:
    friend class AudioRunner;
    struct Voice {
        Ref<AudioClip> clip;
        float volume;
        bool own;    // of the source's clip
        float time;  // of the clip
        unsigned device;
    };
    void Start(Ref<AudioClip> clip, float volume, bool own);
    void StopVoices(bool all);
    AudioTone ToneOf(const Voice& voice) const;
    void Advance(float seconds);

    Ref<AudioClip> _clip;
    bool _loop = false, _muted = false;
    float _volume = 1, _pitch = 1, _maxDistance = 16, _spatialBlend = 0;
    std::vector<Voice> _voices;
};

// Where sounds are heard. Of several the one enabled last counts.
class AudioListener final : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Engine
