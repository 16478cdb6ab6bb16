/*
 * Plays clips through OpenAL on one device and context, which the registered Open and Close set up
 * and take down. The first Start of a clip decodes all of it into a device buffer whose name is
 * kept in the clip; later starts share that buffer. A voice is an OpenAL source, and its owner
 * passes it to Change, Sounds and finally Stop. Forget takes the buffer from a clip, but the
 * buffer may outlive it in `leftovers` until no voice holds it.
 */
#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
// Plain pointers: a clip has to pass through Forget before it is freed, which AudioClip::OnRelease
// sees to.
std::vector<AudioClip*> loaded;   // with a buffer
std::vector<unsigned> leftovers;  // buffers of ended clips that a voice may still hold

// OpenAL refuses to delete a buffer that a source still uses. Such a buffer stays in the list for
// the next try, and the first alGetError clears older errors so that only this deletion is judged.
void FreeLeftovers() {
    std::erase_if(leftovers, [](unsigned buffer) {
        alGetError();
        alDeleteBuffers(1, &buffer);
        return alGetError() == AL_NO_ERROR;
    });
}

void Open(const Options& options) {
    if (!options.sound) return;
    device = alcOpenDevice(nullptr);
    context = device ? alcCreateContext(device, nullptr) : nullptr;
    // A half-made setup is taken down again and both pointers go back to null, since the other
    // calls test only `context`.
    if (!context || !alcMakeContextCurrent(context)) {
        Log::Warning("There is no sound device");
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
        context = nullptr;
        device = nullptr;
        return;
    }
    alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
}

// Forget takes each clip out of `loaded`, which ends the loop, and it needs the context still
// current to delete buffers. After that the context must be released before it is destroyed, and
// the device closed last.
void Close() {
    if (!context) return;
    while (!loaded.empty()) AudioDevice::Forget(*loaded.back());
    leftovers.clear();  // the device takes them along
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
    context = nullptr;
    device = nullptr;
}
[[maybe_unused]] const bool AudioDeviceRegistered = RegisterSystem({Phase::Events, -50, Open, nullptr, Close});

// The device's space is right-handed.
void SetVector(unsigned voice, ALenum what, Vector3 v) {
    // Only z changes its sign: (1, 2, 3) becomes (1, 2, -3). SetEar has to flip the same way, or
    // front and back would be swapped.
    alSource3f(voice, what, v.x, v.y, -v.z);
}

}  // namespace

bool AudioDevice::Exists() {
    return context != nullptr;
}

unsigned AudioDevice::Start(AudioClip& clip, const AudioTone& tone) {
    if (!context) return 0;
    // 0 means not loaded yet. The buffer stays with the clip even when no voice can be made below,
    // so the next start needn't decode again.
    if (!clip._buffer) {
        std::vector<int16_t> samples = clip.Decode();
        alGenBuffers(1, &clip._buffer);
        alBufferData(clip._buffer, clip._channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(int16_t)), clip._frequency);
        loaded.push_back(&clip);
    }
    unsigned voice = 0;
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR) return 0;  // more at a time than the device has
    alSourcei(voice, AL_BUFFER, static_cast<ALint>(clip._buffer));
    // The tone is set before playing, so the first samples already have the right volume and
    // place.
    Change(voice, tone);
    alSourcePlay(voice);
    return voice;
}

void AudioDevice::Change(unsigned voice, const AudioTone& tone) {
    if (!context || !voice) return;
    constexpr float Near = 1;  // full volume up to here
    bool placed = tone.maxDistance > 0;
    alSourcei(voice, AL_LOOPING, tone.loop);
    alSourcef(voice, AL_GAIN, std::max(tone.volume, 0.0f));
    alSourcef(voice, AL_PITCH, std::clamp(tone.pitch, 0.01f, 8.0f));
    // An unplaced voice sits at the listener itself: relative, at position zero and without
    // rolloff.
    alSourcei(voice, AL_SOURCE_RELATIVE, !placed);
    alSourcef(voice, AL_ROLLOFF_FACTOR, placed ? 1.0f : 0.0f);
    // With a maxDistance of 16 the volume is full up to 1, half at 8.5 and zero at 16. For 1 the
    // near distance becomes 0.5, which keeps it below the far one and the fall-off from dividing
    // by zero.
    alSourcef(voice, AL_REFERENCE_DISTANCE, std::min(Near, tone.maxDistance / 2));
    alSourcef(voice, AL_MAX_DISTANCE, std::max(tone.maxDistance, 0.01f));
    SetVector(voice, AL_POSITION, placed ? tone.position : Vector3());
}

bool AudioDevice::Sounds(unsigned voice) {
    // Without a device or voice this value stands, so the answer is false.
    ALint state = AL_STOPPED;
    if (context && voice) alGetSourcei(voice, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

void AudioDevice::Stop(unsigned voice) {
    if (!context || !voice) return;
    alSourceStop(voice);
    alDeleteSources(1, &voice);
    // The deleted source may have been the last to hold a forgotten clip's buffer.
    if (!leftovers.empty()) FreeLeftovers();
}

void AudioDevice::SetEar(Vector3 position, Vector3 forward, Vector3 up) {
    if (!context) return;
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    const float directions[]{forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListenerfv(AL_ORIENTATION, directions);
}

void AudioDevice::Forget(AudioClip& clip) {
    if (!clip._buffer) return;
    // The name in the clip becomes 0, so a second Forget does nothing and a later Start loads the
    // clip afresh.
    leftovers.push_back(std::exchange(clip._buffer, 0));
    std::erase(loaded, &clip);
    if (context) FreeLeftovers();
}

}  // namespace Engine
