#pragma once

#include <array>
#include <cstdint>
#include <ostream>
#include <span>
#include <vector>

namespace Vantor::Orbweave {

// A digest, fed in as many steps as one likes.
class IDigest {
public:
    virtual ~IDigest() = default;

    virtual int32_t GetDigestSize() const = 0;
    void Update(uint8_t byte) { BlockUpdate({&byte, 1}); }
    virtual void BlockUpdate(std::span<const uint8_t> bytes) = 0;
    // Writes the digest of everything so far and returns its size; the next bytes start a new one.
    virtual int32_t DoFinal(std::span<uint8_t> output, int32_t offset) = 0;
};

class Sha256Digest final : public IDigest {
public:
    int32_t GetDigestSize() const override { return sizeof _state; }
    void BlockUpdate(std::span<const uint8_t> bytes) override;
    int32_t DoFinal(std::span<uint8_t> output, int32_t offset) override;

private:
    static constexpr size_t BlockSize = 64;

    void Process(const uint8_t* block);

    std::array<uint32_t, 8> _state = {0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a,
                                      0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};
    std::array<uint8_t, BlockSize> _pending{};
    uint64_t _length = 0;
};

namespace Digests {
std::vector<uint8_t> DoFinal(IDigest& digest);
}

// A stream that keeps nothing: what is written goes into the digest.
class DigestBucket : public std::ostream {
public:
    explicit DigestBucket(IDigest& digest) : std::ostream(nullptr), _feed(digest) { rdbuf(&_feed); }

private:
    class Feed : public std::streambuf {
    public:
        explicit Feed(IDigest& digest) : _digest(digest) {}

    private:
        std::streamsize xsputn(const char* bytes, std::streamsize count) override;
        int overflow(int byte) override;

        IDigest& _digest;
    };

    Feed _feed;
};

}  // namespace Vantor::Orbweave
