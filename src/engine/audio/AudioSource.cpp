/*
 * Lets scene objects play clips and sets the place they are heard from. Enabled sources and
 * listeners enter themselves in AudioRunner's lists; its step moves the ear once a frame and then
 * advances the sources that have voices. Each source holds a list of voices: at most one of its
 * own clip, from Play, and any number beside it from PlayOnce. Each voice pairs a device voice
 * with a clock of its own, so it also ends without a device.
 */
#include "engine/audio/AudioSource.h"

#include "engine/core/Loop.h"

namespace Engine {

REGISTER_COMPONENT(AudioSource);
REGISTER_COMPONENT(AudioListener);

// The lists hold plain pointers, valid because OnEnable adds a component and OnDisable takes it
// out.
class AudioRunner {
public:
    static inline std::vector<AudioSource*> sources;
    static inline std::vector<AudioListener*> listeners;
    static void Step() {
        // With no listener the ear stays where it was last.
        if (!listeners.empty()) {
            const Transform& ear = listeners.back()->GetTransform();
            AudioDevice::SetEar(ear.Position(), ear.Forward(), ear.Up());
        }
        for (AudioSource* source : sources) {
            // Real time, because the device plays on no matter how the game's clock runs.
            if (source->IsPlaying()) source->Advance(Clock::RealDelta());
        }
    }
};
[[maybe_unused]] static const bool AudioSourceRegistered =
    RegisterSystem({Phase::Render, 50, nullptr, AudioRunner::Step, nullptr});

void AudioListener::OnEnable() {
    AudioRunner::listeners.push_back(this);
}
void AudioListener::OnDisable() {
    std::erase(AudioRunner::listeners, this);
}

void AudioSource::Fields(FieldList& fields) {
    fields.Optional("clip", _clip)("loop", _loop)("muted", _muted)("volume", _volume)("pitch", _pitch);
    fields("maxDistance", _maxDistance)("spatialBlend", _spatialBlend);
}

void AudioSource::OnEnable() {
    AudioRunner::sources.push_back(this);
}
void AudioSource::OnDisable() {
    std::erase(AudioRunner::sources, this);
    Stop();
}

void AudioSource::SetClip(Ref<AudioClip> clip) {
    if (_clip == clip) return;
    // Only the voice of the old clip ends; those from PlayOnce play on.
    StopVoices(false);
    _clip = std::move(clip);
}

void AudioSource::Play() {
    StopVoices(false);
    Start(_clip, 1, true);
}

void AudioSource::PlayOnce(Ref<AudioClip> clip, float volume) {
    Start(std::move(clip), volume, false);
}
void AudioSource::Stop() {
    StopVoices(true);
}

void AudioSource::Start(Ref<AudioClip> clip, float volume, bool own) {
    if (!clip || !Running()) return;
    // ToneOf reads the voice's volume and `own`, so the voice is made before its device part. It
    // is kept even when the device gives 0, and then runs on its clock alone.
    Voice voice{clip, volume, own, 0, 0};
    voice.device = AudioDevice::Start(*clip, ToneOf(voice));
    _voices.push_back(std::move(voice));
}

void AudioSource::StopVoices(bool all) {
    // A Voice doesn't free its device voice by itself, so each is stopped before it is erased.
    for (const Voice& voice : _voices) {
        if (all || voice.own) AudioDevice::Stop(voice.device);
    }
    std::erase_if(_voices, [&](const Voice& voice) { return all || voice.own; });
}

AudioTone AudioSource::ToneOf(const Voice& voice) const {
    // A source at 0.5 with a voice at 0.5 plays at 0.25. Muting only sets the volume to 0, so the
    // clip runs on. Any blend above 0 places the sound fully, as a distance of 0 is what marks it
    // as unplaced.
    return {_loop && voice.own, _muted ? 0 : _volume * voice.volume, _pitch, _spatialBlend > 0 ? _maxDistance : 0,
            GetTransform().Position()};
}

void AudioSource::Advance(float seconds) {
    // The test does the frame's work as well: it moves the clock, updates or stops the device
    // voice, and returns true for voices to drop.
    std::erase_if(_voices, [&](Voice& voice) {
        // Pitch also sets the speed: without a device, a clip of 3 seconds at pitch 2 ends after
        // 1.5.
        voice.time += seconds * _pitch;
        bool loop = _loop && voice.own;
        if (loop && voice.clip) voice.time = Repeat(voice.time, voice.clip->Length());
        // The device knows best when its last sample is out.
        bool goesOn = voice.clip &&
                      (loop || (voice.device ? AudioDevice::Sounds(voice.device) : voice.time < voice.clip->Length()));
        if (goesOn) {
            AudioDevice::Change(voice.device, ToneOf(voice));
        } else {
            AudioDevice::Stop(voice.device);
        }
        return !goesOn;
    });
}

}  // namespace Engine
