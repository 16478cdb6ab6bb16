#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Vantor::Orbweave {

// Frames: a byte of no meaning, the message's length low byte first, the message. Cuts what a connection delivers, in
// whatever pieces, into whole messages again.
class MultiplayerSocketStream {
public:
    static constexpr int32_t LargestFixedMessage = 16384;
    static constexpr int32_t LargestMessage = 64 << 20;

    // `fixedSize` takes only messages up to LargestFixedMessage.
    explicit MultiplayerSocketStream(bool fixedSize) : _largest(fixedSize ? LargestFixedMessage : LargestMessage) {}

    // Holds from the next message on.
    void SetLargest(int32_t size) { _largest = size; }

    // Throws ArgumentError for what no reader would take.
    static std::vector<uint8_t> PackMessage(std::span<const uint8_t> message);

    // True as soon as a message is whole; the offset then stands behind it, and the rest waits for the next call. False
    // when the buffer is used up. An announced length that no message has throws FormatError.
    bool TryReceive(std::span<const uint8_t> buffer, size_t& offset, std::vector<uint8_t>& message);

    // Of the message that is under way; 0 between two.
    size_t Length() const { return _state == State::ReadMessage ? _length : 0; }

private:
    enum class State { ReadVersion, ReadLength, ReadMessage };

    void StartMessage();

    int32_t _largest;
    State _state = State::ReadVersion;
    std::array<uint8_t, 4> _lengthBytes{};
    size_t _lengthFilled = 0;
    size_t _length = 0;
    std::vector<uint8_t> _message;  // grows as its bytes arrive
};

}  // namespace Vantor::Orbweave
