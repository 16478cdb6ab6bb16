#pragma once
#include "engine/maths/Maths.h"
#include "shared/coding/ByteReader.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemData.h"
#include "shared/types/Vector3f.h"
#include "shared/types/Vector3i.h"

// What events and player states are made of on the wire.
namespace Vantor::Cubora {
using namespace Orbweave;

// In bytes. No text that players give each other is as long; a stranger's would only keep the others busy.
constexpr int32_t LongestText = 4096;

// A payload being written. The buffer makes room for a text as if each of its letters took two bytes, and what isn't
// used of that stays behind the last field as zeros: readers ignore it, but the bytes are agreed.
class UdpPacket {
public:
    explicit UdpPacket(size_t expectedSize = 4) : _bytes(expectedSize) {}

    // Numbers and enumerations in the width of their type, high byte first; floats low byte first.
    template <WholeNumber T>
    void Write(T value) {
        Grow(sizeof(T));
        _position += static_cast<size_t>(ByteConverter::ToByteArray(value, _bytes, Offset()));
    }
    void Write(float value);
    void Write(Vector3f value);
    void Write(Engine::Vector3 value);
    void Write(Vector3i value);
    void Write(const Guid& value);
    // With their count of bytes in front.
    void Write(const std::string& value);
    void Write(const std::vector<uint8_t>& value);
    // Without the data of the item's kind.
    void Write(const ItemData& item);

    // Makes room for so many bytes from here on.
    void Grow(size_t size) {
        if (_bytes.size() < _position + size) _bytes.resize(_position + size);
    }

    const std::vector<uint8_t>& Written() const { return _bytes; }
    std::vector<uint8_t> Take() { return std::move(_bytes); }

private:
    int32_t Offset() const { return static_cast<int32_t>(_position); }

    std::vector<uint8_t> _bytes;
    size_t _position = 0;
};

// The same from what another player sent. Throws for what is cut off, for a value that its enumeration doesn't have,
// and for a float that is no number.
void Read(ByteReader& reader, float& value);
void Read(ByteReader& reader, Vector3f& value);
void Read(ByteReader& reader, Engine::Vector3& value);
void Read(ByteReader& reader, Vector3i& value);
void Read(ByteReader& reader, Guid& value);
void Read(ByteReader& reader, std::string& value);
void Read(ByteReader& reader, std::vector<uint8_t>& value);
void Read(ByteReader& reader, ItemData& item);
template <std::integral T>
void Read(ByteReader& reader, T& value) {
    value = reader.Number<T>();
}

}  // namespace Vantor::Cubora
