#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Orbweave {

enum class HeaderBits : uint8_t { ByteOpCode = 1, OpenSslEncoding = 2, HandShake = 4 };

// The frames of the balancer's socket: a byte of flags, the payload's length low byte first, the payload (binary or
// UTF-8 text).
struct TcpHeader {
    static constexpr int32_t Size = 5;
    static constexpr int32_t LargestText = 32'000;
    static constexpr int32_t LargestBinary = 2'000'000;

    // Agreed with the balancer; with a connection's salt behind it, the key of enciphered payloads. Set at the start.
    static inline std::string PassPhrase;

    int32_t MessageSize = 0;
    bool IsBytes = false;
    bool IsOpenSslEncryption = false;
    bool IsHandShake = false;

    TcpHeader() = default;
    // Reads a header; throws FormatError when it is cut off or announces more than its kind of payload may hold.
    explicit TcpHeader(std::span<const uint8_t> bytes, size_t startIndex = 0);

    bool IsString() const { return !IsBytes; }
    bool TooBig() const { return MessageSize > (IsBytes ? LargestBinary : LargestText); }

    static constexpr uint8_t SetFlag(HeaderBits bit, uint8_t flags) { return flags | static_cast<uint8_t>(bit); }
    static constexpr uint8_t SetFlag(bool set, HeaderBits bit, uint8_t flags) {
        return set ? SetFlag(bit, flags) : flags;
    }
    static constexpr bool IsFlagSet(uint8_t flags, HeaderBits bit) { return flags & static_cast<uint8_t>(bit); }

    // Whole frames. Enciphering isn't available: a text that asks for it throws. Binary payloads never are enciphered.
    static std::vector<uint8_t> Handshake(bool encrypt);
    static std::vector<uint8_t> WrapMessage(std::string_view text, bool encrypt, std::string_view salt);
    static std::vector<uint8_t> WrapMessage(std::span<const uint8_t> message, bool encrypt, std::string_view salt);
    static std::vector<uint8_t> WrapMessage(std::span<const uint8_t> message, bool isBinary, bool encrypt,
                                            std::string_view salt, bool handshake);
};

}  // namespace Vantor::Orbweave
