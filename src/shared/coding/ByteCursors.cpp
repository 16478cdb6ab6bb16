/*
 * Carries out the cursor operations that deal with whole types or runs of bytes. The writer
 * appends to its own vector and returns itself, so calls can be chained. The reader has
 * ByteConverter check and decode at its position, then adds the size that comes back, so a call
 * that throws leaves the position alone.
 */
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/Guid.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {

ByteWriter& ByteWriter::Position(const Vector3i& value) {
    return Int32(value.x).Int32(value.y).Int32(value.z);
}

ByteWriter& ByteWriter::Position(const Vector2i& value) {
    return Int32(value.x).Int32(value.z);
}

ByteWriter& ByteWriter::Id(const Guid& value) {
    // Room is made first, since the converter only fills bytes that exist and can't lengthen the
    // vector.
    size_t offset = Grow(16);
    ByteConverter::ToByteArray(value, _bytes, static_cast<int32_t>(offset));
    return *this;
}

ByteWriter& ByteWriter::TextBytes(std::string_view text) {
    _bytes.insert(_bytes.end(), text.begin(), text.end());
    return *this;
}

ByteWriter& ByteWriter::Bytes(std::span<const uint8_t> bytes) {
    _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
    return *this;
}

Vector3i ByteReader::Position3() {
    return Field<Vector3i>();
}

Vector2i ByteReader::Position2() {
    return Field<Vector2i>();
}

Guid ByteReader::Id() {
    return Field<Guid>();
}

std::string ByteReader::TextBytes(int32_t length) {
    std::string text;
    _position += ByteConverter::FromByteArray(_bytes, _position, length, text);
    return text;
}

std::vector<uint8_t> ByteReader::Bytes(int32_t size) {
    std::vector<uint8_t> block;
    _position += ByteConverter::FromByteArray(_bytes, _position, size, block);
    return block;
}

int32_t ByteReader::Count(int32_t bytesEach) {
    int32_t start = _position;
    int32_t count = Int32();
    // The product is taken in 64 bits so that a huge count can't wrap around and pass. A count of
    // 3 at 13 bytes each needs 39, so 38 remaining bytes throw.
    if (count >= 0 && int64_t{count} * bytesEach <= Remaining()) return count;
    // Back in front of the count, which is why the error text takes its 4 bytes off again.
    _position = start;
    throw std::out_of_range(std::to_string(count) + " elements in " + std::to_string(Remaining() - 4) + " bytes");
}

void ByteReader::Skip(int32_t size) {
    // A negative size would move back over fields already read.
    if (size < 0 || size > Remaining())
        throw std::out_of_range("Skips " + std::to_string(size) + " of " + std::to_string(Remaining()) + " bytes");
    _position += size;
}

}  // namespace Vantor::Orbweave
