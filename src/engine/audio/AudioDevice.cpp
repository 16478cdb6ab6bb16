#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <map>
#include <utility>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
std::vector<AudioClip*> loaded;   // with a buffer
std::vector<unsigned> leftovers;  // buffers of ended clips that a voice may still hold

// Long clips are unpacked while they play: all at once would stall the frame and take tens of megabytes.
constexpr float StreamedFrom = 10;  // seconds
constexpr int PiecesPerSecond = 4, QueuedPieces = 8;

struct Stream {
    AudioClip::Reader read;
    ALenum format;
    int frequency;
    std::vector<int16_t> piece;
    std::vector<unsigned> buffers{};
    bool hasEnded = false;
};
std::map<unsigned, Stream> streams;  // by voice

ALenum FormatOf(const AudioClip& clip) {
    return clip.Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16;
}

bool IsPlaying(unsigned voice) {
    ALint state = AL_STOPPED;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

// Queues one more piece where there is room for it.
void Feed(unsigned voice, Stream& stream, bool loop) {
    if (stream.hasEnded) return;
    ALint played = 0;
    alGetSourcei(voice, AL_BUFFERS_PROCESSED, &played);
    const bool ranDry = !IsPlaying(voice);
    if (!played && stream.buffers.size() == QueuedPieces) return;
    do {
        const size_t count = stream.read(stream.piece, loop);
        stream.hasEnded = count < stream.piece.size();
        unsigned buffer = 0;
        if (played > 0) {
            alSourceUnqueueBuffers(voice, 1, &buffer);
        } else {
            alGenBuffers(1, &buffer);
            stream.buffers.push_back(buffer);
        }
        alBufferData(buffer, stream.format, stream.piece.data(), static_cast<ALsizei>(count * sizeof(int16_t)),
                     stream.frequency);
        alSourceQueueBuffers(voice, 1, &buffer);
    } while (--played > 0 && ranDry);  // a restart would repeat what was played
    if (ranDry) alSourcePlay(voice);
}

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

void Close() {
    if (!context) return;
    while (!loaded.empty()) AudioDevice::Forget(*loaded.back());
    streams.clear();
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
    alSource3f(voice, what, v.x, v.y, -v.z);
}

}  // namespace

bool AudioDevice::Exists() {
    return context != nullptr;
}

unsigned AudioDevice::Start(AudioClip& clip, const AudioTone& tone) {
    if (!context) return 0;
    const bool isStreamed = clip.Length() >= StreamedFrom;
    if (!isStreamed && !clip._buffer) {
        std::vector<int16_t> samples = clip.Decode();
        alGenBuffers(1, &clip._buffer);
        alBufferData(clip._buffer, FormatOf(clip), samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(int16_t)), clip._frequency);
        loaded.push_back(&clip);
    }
    unsigned voice = 0;
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR) return 0;  // more at a time than the device has
    if (isStreamed) {
        std::vector<int16_t> piece(static_cast<size_t>(clip._frequency / PiecesPerSecond * clip._channels));
        streams.emplace(voice, Stream{clip.Open(), FormatOf(clip), clip._frequency, std::move(piece)});
    } else {
        alSourcei(voice, AL_BUFFER, static_cast<ALint>(clip._buffer));
    }
    Change(voice, tone);
    if (!isStreamed) alSourcePlay(voice);
    return voice;
}

void AudioDevice::Change(unsigned voice, const AudioTone& tone) {
    if (!context || !voice) return;
    constexpr float Near = 1;  // full volume up to here
    bool placed = tone.maxDistance > 0;
    const auto stream = streams.find(voice);
    alSourcei(voice, AL_LOOPING, tone.loop && stream == streams.end());
    alSourcef(voice, AL_GAIN, std::max(tone.volume, 0.0f));
    alSourcef(voice, AL_PITCH, std::clamp(tone.pitch, 0.01f, 8.0f));
    alSourcei(voice, AL_SOURCE_RELATIVE, !placed);
    alSourcef(voice, AL_ROLLOFF_FACTOR, placed ? 1.0f : 0.0f);
    alSourcef(voice, AL_REFERENCE_DISTANCE, std::min(Near, tone.maxDistance / 2));
    alSourcef(voice, AL_MAX_DISTANCE, std::max(tone.maxDistance, 0.01f));
    SetVector(voice, AL_POSITION, placed ? tone.position : Vector3());
    if (stream != streams.end()) Feed(voice, stream->second, tone.loop);
}

bool AudioDevice::Sounds(unsigned voice) {
    if (!context || !voice) return false;
    const auto stream = streams.find(voice);
    return IsPlaying(voice) || (stream != streams.end() && !stream->second.hasEnded);
}

void AudioDevice::Stop(unsigned voice) {
    if (!context || !voice) return;
    alSourceStop(voice);
    alDeleteSources(1, &voice);
    if (auto stream = streams.extract(voice))
        leftovers.insert(leftovers.end(), stream.mapped().buffers.begin(), stream.mapped().buffers.end());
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
    leftovers.push_back(std::exchange(clip._buffer, 0));
    std::erase(loaded, &clip);
    if (context) FreeLeftovers();
}

}  // namespace Engine
