/*
 * Turns text, blocks, positions and Guids into bytes and back, in buffers or streams. The
 * converting methods return the number of bytes they wrote or read, so a caller can add it to its
 * offset and go on. Ranges are checked through At before bytes move, and failures are reported as
 * exceptions.
 */
#include "shared/coding/ByteConverter.h"

#include <istream>
#include <ostream>

#include "shared/types/Guid.h"
#include "shared/types/Vector3i.h"
#include "shared/util/Utils.h"

namespace Vantor::Orbweave {

namespace {

// A negative length turned straight into size_t would become enormous: -1 would be the largest
// value there is. It is refused before any range is worked out from it.
size_t Length(int32_t length) {
    if (length < 0) throw std::out_of_range("A length of " + std::to_string(length) + " bytes");
    return static_cast<size_t>(length);
}

}  // namespace

// Four bytes wanted at 10 in a buffer of 12 read as "4 bytes at 10 of 12".
void ByteConverter::ThrowOutside(int32_t offset, size_t size, size_t length) {
    throw std::out_of_range(std::to_string(size) + " bytes at " + std::to_string(offset) + " of " +
                            std::to_string(length));
}

// Writes no length, so the reader has to know it from elsewhere.
int32_t ByteConverter::ToByteArray(std::string_view text, Buffer buffer, int32_t offset) {
    return ToByteArray(Utils::BytesOf(text), buffer, offset);
}

int32_t ByteConverter::ToByteArray(Source block, Buffer buffer, int32_t offset) {
    std::copy(block.begin(), block.end(), At(buffer, offset, block.size()));
    return static_cast<int32_t>(block.size());
}

int32_t ByteConverter::ToByteArray(Vector3i position, Buffer buffer, int32_t offset) {
    // Checks the whole range first. Otherwise a buffer with room for 8 bytes would receive x and y
    // before z failed.
    At(buffer, offset, 12);
    ToByteArray(position.x, buffer, offset);
    ToByteArray(position.y, buffer, offset + 4);
    ToByteArray(position.z, buffer, offset + 8);
    return 12;
}

int32_t ByteConverter::ToByteArray(Vector2i position, Buffer buffer, int32_t offset) {
    At(buffer, offset, 8);
    ToByteArray(position.x, buffer, offset);
    ToByteArray(position.z, buffer, offset + 4);
    return 8;
}

int32_t ByteConverter::ToByteArray(const Guid& guid, Buffer buffer, int32_t offset) {
    guid.CopyTo(std::span<uint8_t, 16>(At(buffer, offset, 16), 16));
    return 16;
}

int32_t ByteConverter::ToByteArray(Source source, int32_t index, int32_t count, std::ostream& stream) {
    if (!stream.write(reinterpret_cast<const char*>(At(source, index, Length(count))), count))
        throw std::runtime_error("The stream can't be written");
    return count;
}

int32_t ByteConverter::ToByteArrayWithSize(std::string_view text, std::ostream& stream) {
    // The count is in bytes, not characters, and is declared first because head is made from it.
    // For "Hello" it is 5, and the result adds the size of the count itself.
    const int32_t count = GetByteCount(text), head = ToByteArray(count, stream);
    return head + ToByteArray(Utils::BytesOf(text), 0, count, stream);
}

void ByteConverter::CopyStream(std::istream& input, std::ostream& output, Buffer copyBuffer) {
    // Tests gcount and not the stream, since the last, short read already marks the stream as
    // failed. Ten bytes through a buffer of 4 arrive as 4, 4 and 2, then 0 ends the loop.
    while (input.read(reinterpret_cast<char*>(copyBuffer.data()), std::ssize(copyBuffer)).gcount() > 0)
        ToByteArray(copyBuffer, 0, static_cast<int32_t>(input.gcount()), output);
    // Only a clean end of the input passes. An empty copyBuffer reads nothing, finds no end and so
    // throws as well.
    if (!input.eof() || input.bad()) throw std::runtime_error("The stream can't be read");
}

int32_t ByteConverter::FromByteArray(Source source, int32_t offset, int32_t length, std::string& text) {
    const uint8_t* from = At(source, offset, Length(length));
    // Checked above before text is replaced. The result is the length taken from source, whatever
    // size the converted text has.
    text = Utils::ToUTF8(std::string_view(reinterpret_cast<const char*>(from), Length(length)));
    return length;
}

int32_t ByteConverter::FromByteArray(Source source, int32_t offset, int32_t size, std::vector<uint8_t>& block) {
    const uint8_t* from = At(source, offset, Length(size));
    // Replaces what the block held; a size of 0 leaves it empty.
    block.assign(from, from + size);
    return size;
}

int32_t ByteConverter::FromByteArray(Source source, int32_t offset, Vector3i& position) {
    // Checked as a whole, so a source that is too short leaves position untouched instead of half
    // read.
    At(source, offset, 12);
    FromByteArray(source, offset, position.x);
    FromByteArray(source, offset + 4, position.y);
    FromByteArray(source, offset + 8, position.z);
    return 12;
}

int32_t ByteConverter::FromByteArray(Source source, int32_t offset, Vector2i& position) {
    At(source, offset, 8);
    FromByteArray(source, offset, position.x);
    FromByteArray(source, offset + 4, position.z);
    return 8;
}

int32_t ByteConverter::FromByteArray(Source source, int32_t offset, Guid& guid) {
    guid = Guid(Source(At(source, offset, 16), 16));
    return 16;
}

}  // namespace Vantor::Orbweave
