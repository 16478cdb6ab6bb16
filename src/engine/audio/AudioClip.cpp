/*
 * Checks Ogg Vorbis files held in memory and unpacks them into 16-bit samples on demand. The
 * constructor opens a decoder just to test the file and note its length, rate and channels;
 * afterwards the clip holds only the packed bytes. Open builds a new decoder over the same shared
 * bytes, so two readers from two calls never disturb each other's place, and Decode is one such
 * reader run once over the whole clip.
 */
#include "engine/audio/AudioClip.h"

#include <vorbis/vorbisfile.h>

#include "engine/audio/AudioDevice.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

// Ten minutes at 48000 Hz, or 28,800,000 frames. The limit is on frames, not on time: at 8000 Hz
// the same number lasts an hour.
constexpr int64_t MaxFrames = 48000 * 60 * 10;

// The decoder's view of a file in memory.
class VorbisFile {
public:
    explicit VorbisFile(std::shared_ptr<const Bytes> bytes) : _bytes(std::move(bytes)) {
        // The callbacks get `this` as their source, so the object must stay at its address while
        // the decoder lives. There is no close callback because the bytes belong to the shared
        // pointer.
        ov_callbacks callbacks{Read, Seek, nullptr, Tell};
        if (ov_open_callbacks(this, &_file, nullptr, 0, callbacks) != 0) throw std::runtime_error("This is no sound");
    }
    // This also rules out moving, which would leave the decoder with a stale pointer.
    VorbisFile(const VorbisFile&) = delete;
    ~VorbisFile() { ov_clear(&_file); }
    OggVorbis_File* operator&() { return &_file; }

private:
    static size_t Read(void* target, size_t size, size_t count, void* source) {
        auto& self = *static_cast<VorbisFile*>(source);
        // Cut to what is left: with 100 bytes and _at at 90, a wish for 64 gives 10, and the next
        // call gives 0, which the decoder takes as the end. The subtraction can't wrap, since Seek
        // keeps _at within the size.
        size_t wanted = std::min(size * count, self._bytes->size() - self._at);
        std::copy_n(self._bytes->data() + self._at, wanted, static_cast<uint8_t*>(target));
        self._at += wanted;
        return size ? wanted / size : 0;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        auto& self = *static_cast<VorbisFile*>(source);
        auto size = static_cast<ogg_int64_t>(self._bytes->size());
        // SEEK_SET counts from 0. With 100 bytes, -20 from SEEK_END gives 80; exactly 100 is
        // allowed too, as the decoder seeks to the end to find the length.
        ogg_int64_t at = offset + (from == SEEK_CUR ? static_cast<ogg_int64_t>(self._at) : from == SEEK_END ? size : 0);
        if (at < 0 || at > size) return -1;
        self._at = static_cast<size_t>(at);
        return 0;
    }
    static long Tell(void* source) { return static_cast<long>(static_cast<VorbisFile*>(source)->_at); }

    const std::shared_ptr<const Bytes> _bytes;
    size_t _at = 0;
    OggVorbis_File _file{};
};

Ref<Asset> LoadAudioClip(const FileSource& source, const std::string& path) {
    auto file = source.Read(path);
    if (!file) return nullptr;
    return Make<AudioClip>(std::move(*file));
}
[[maybe_unused]] const bool AudioClipRegistered = Assets::RegisterLoader(typeid(AudioClip), {{".ogg"}, LoadAudioClip});

}  // namespace

AudioClip::AudioClip(Bytes file) : _file(std::make_shared<const Bytes>(std::move(file))) {
    VorbisFile vorbis(_file);
    const vorbis_info* info = ov_info(&vorbis, -1);
    _frames = ov_pcm_total(&vorbis, -1);
    // A failed ov_pcm_total is negative, so the last test covers errors as well as empty sounds.
    // Chained streams are refused because each may have its own rate and channels, and the clip
    // stores one of each.
    if (!info || ov_streams(&vorbis) != 1 || _frames <= 0) throw std::runtime_error("The sound is damaged");
    if (info->channels > 2 || info->rate < 8000 || info->rate > 48000 || _frames > MaxFrames)
        throw std::runtime_error("The sound is too long, or of an unknown kind");
    _channels = info->channels;
    _frequency = static_cast<int>(info->rate);
    // 66150 frames at 44100 Hz give 1.5 seconds. The division is in double because a float can't
    // hold every frame count up to MaxFrames exactly.
    _length = static_cast<float>(static_cast<double>(_frames) / _frequency);
}

std::vector<int16_t> AudioClip::Decode() const {
    // The samples start as zeros, so whatever the reader doesn't reach stays silent.
    std::vector<int16_t> samples(static_cast<size_t>(_frames * _channels));
    Open()(samples, false);
    return samples;
}

AudioClip::Reader AudioClip::Open() const {
    // std::function needs something it can copy and a VorbisFile can't be copied, hence the shared
    // pointer; copies of one reader therefore share its place in the sound. For two channels the
    // span must hold an even number of samples, as ov_read writes whole frames only.
    return [vorbis = std::make_shared<VorbisFile>(_file), name = name, isDamaged = false](std::span<int16_t> samples,
                                                                                          bool loop) mutable {
        size_t done = 0;
        bool wasRewound = false;
        while (done < samples.size() && !isDamaged) {
            // In bytes, at most 65536 a turn. ov_read may give less than that, so the loop goes on
            // until the span is full.
            const size_t wanted = std::min<size_t>((samples.size() - done) * sizeof(int16_t), 1 << 16);
            long got = ov_read(&*vorbis, reinterpret_cast<char*>(&samples[done]), int(wanted), 0, 2, 1, nullptr);
            if (got > 0) {
                done += static_cast<size_t>(got) / sizeof(int16_t);
                wasRewound = false;
            } else if (got == 0 && ov_pcm_tell(&*vorbis) >= ov_pcm_total(&*vorbis, -1)) {
                // The exchange allows one rewind without new samples in between. A sound that
                // gives nothing after rewinding ends here instead of looping forever.
                if (!loop || std::exchange(wasRewound, true) || ov_raw_seek(&*vorbis, 0) != 0) break;
            } else {
                // The flag stays in the reader, so later calls return 0 and the error is logged
                // once.
                isDamaged = true;
                Log::Error("The sound " + name + " is damaged");
            }
        }
        return done;
    };
}

void AudioClip::OnRelease() {
    // The device gives up its buffer while the clip is still whole. Readers already open hold
    // their own share of the bytes and go on.
    AudioDevice::Forget(*this);
    _file = nullptr;
}

// For fields of components that only know the type.
template Ref<AudioClip> Detail::LoadAssetField(const std::string&);

}  // namespace Engine
