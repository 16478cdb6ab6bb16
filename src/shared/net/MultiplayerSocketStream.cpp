/*
 * Builds frames of a five-byte header and a message, and takes them apart with a state machine
 * that keeps its place between calls. TryReceive goes from the skipped byte over the four length
 * bytes to the body; StartMessage checks the length before any of the body is stored.
 */
#include "shared/net/MultiplayerSocketStream.h"

#include "shared/coding/ByteWriter.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

namespace {

// Memory taken on the word of the sender alone.
constexpr size_t LargestAdvance = 1024;

}  // namespace

std::vector<uint8_t> MultiplayerSocketStream::PackMessage(std::span<const uint8_t> message) {
    if (message.size() > LargestMessage)
        throw ArgumentError("A message of " + std::to_string(message.size()) + " bytes");
    // A message of 300 bytes gives 305: a 0, then 44, 1, 0, 0 for the length, then the message.
    return ByteWriter(message.size() + 5).Byte(0).Int32LowFirst(message.size()).Bytes(message).Take();
}

void MultiplayerSocketStream::StartMessage() {
    int32_t length;
    ByteConverter::FromByteArrayLowFirst(_lengthBytes, 0, length);
    if (length < 0 || length > _largest) throw FormatError("A message of " + std::to_string(length) + " bytes");
    _length = static_cast<size_t>(length);
    _lengthFilled = 0;
    _message.clear();
    _message.reserve(std::min(_length, LargestAdvance));
    _state = State::ReadMessage;
}

bool MultiplayerSocketStream::TryReceive(std::span<const uint8_t> buffer, size_t& offset,
                                         std::vector<uint8_t>& message) {
    while (offset < buffer.size()) {
        std::span<const uint8_t> rest = buffer.subspan(offset);
        switch (_state) {
            case State::ReadVersion:
                ++offset;
                _state = State::ReadLength;
                continue;
            case State::ReadLength:
                _lengthBytes[_lengthFilled++] = rest[0];
                ++offset;
                if (_lengthFilled < _lengthBytes.size()) continue;
                StartMessage();
                break;
            case State::ReadMessage:
                // Leaves the next frame alone: with 10 bytes announced, 7 held and 8 in the
                // buffer, 3 are taken.
                rest = rest.first(std::min(rest.size(), _length - _message.size()));
                _message.insert(_message.end(), rest.begin(), rest.end());
                offset += rest.size();
                break;
        }
        // Also reached right after the length, so an empty message is whole without a further
        // byte.
        if (_message.size() < _length) continue;
        message = std::move(_message);
        _state = State::ReadVersion;
        return true;
    }
    return false;
}

}  // namespace Vantor::Orbweave
