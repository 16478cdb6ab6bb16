#pragma once
#include <functional>
#include <memory>
#include <span>

#include "engine/core/Object.h"
#include "engine/resources/Assets.h"

namespace Engine {

// A sound from an Ogg Vorbis file with one or two channels. The file stays packed until the first play. Places in the
// world are heard only from clips of one channel.
class AudioClip final : public Asset {
public:
    // Throws on damaged, empty or oversized files.
    explicit AudioClip(Bytes file);

    float Length() const { return _length; }  // seconds
    size_t FileSize() const { return _file->size(); }
    int Channels() const { return _channels; }
    int Frequency() const { return _frequency; }
    // All samples, channels by turns; silence from a damaged place on.
    std::vector<int16_t> Decode() const;
    // The same piece by piece: each call fills what it can of the samples and tells their number, which is less only at
    // the end or at a damaged place. A loop has no end. The reader keeps what it needs of the clip.
    using Reader = std::function<size_t(std::span<int16_t> samples, bool loop)>;
    Reader Open() const;

private:
    friend class AudioDevice;
    void OnRelease() override;

    std::shared_ptr<const Bytes> _file;
    float _length = 0;
    int _channels = 1, _frequency = 0;
    int64_t _frames = 0;
    unsigned _buffer = 0;  // on the device
};

}  // namespace Engine
