#pragma once

#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Vantor::Orbweave {

class Guid;
struct Vector2i;
struct Vector3i;

template <class T>
concept WholeNumber = std::integral<T> || std::is_enum_v<T>;

// The field coder of every binary record: each operation writes or reads one field at an offset and returns its size
// in bytes. Integers and enumerations take the width of their type, high byte first; floats go low byte first.
// Whatever would reach outside the buffer throws std::out_of_range. ByteWriter and ByteReader keep the offset
// themselves.
class ByteConverter {
public:
    using Buffer = std::span<uint8_t>;
    using Source = std::span<const uint8_t>;

    template <WholeNumber T>
    static int32_t ToByteArray(T value, Buffer buffer, int32_t offset) {
        uint8_t* to = At(buffer, offset, sizeof(T));
        for (size_t i = 0; i < sizeof(T); ++i)
            to[i] = static_cast<uint8_t>(static_cast<uint64_t>(value) >> (8 * (sizeof(T) - 1 - i)));
        return sizeof(T);
    }
    static int32_t ToByteArray(float value, Buffer buffer, int32_t offset) {
        return ToByteArrayLowFirst(std::bit_cast<uint32_t>(value), buffer, offset);
    }
    static int32_t ToByteArray(double value, Buffer buffer, int32_t offset) {
        return ToByteArrayLowFirst(std::bit_cast<uint64_t>(value), buffer, offset);
    }
    // Texts and blocks are written without their length.
    static int32_t ToByteArray(std::string_view text, Buffer buffer, int32_t offset);
    static int32_t ToByteArray(Source block, Buffer buffer, int32_t offset);
    static int32_t ToByteArray(Vector3i position, Buffer buffer, int32_t offset);
    static int32_t ToByteArray(Vector2i position, Buffer buffer, int32_t offset);
    static int32_t ToByteArray(const Guid& guid, Buffer buffer, int32_t offset);

    static void FloatToByte(Buffer buffer, int32_t offset, float value) { ToByteArray(value, buffer, offset); }

    // The same bytes onto a stream; one that fails throws.
    template <class T>
    requires(WholeNumber<T> || std::floating_point<T> || std::same_as<T, Vector3i>) static int32_t
        ToByteArray(const T& value, std::ostream& stream) {
        std::array<uint8_t, sizeof(T)> bytes;
        return ToByteArray(bytes, 0, ToByteArray(value, bytes, 0), stream);
    }
    static int32_t ToByteArray(Source source, int32_t index, int32_t count, std::ostream& stream);
    // With its count of bytes in front.
    static int32_t ToByteArrayWithSize(std::string_view text, std::ostream& stream);
    // The rest of the input, in pieces of the buffer's size. Throws when either stream fails.
    static void CopyStream(std::istream& input, std::ostream& output, Buffer copyBuffer);

    template <WholeNumber T>
    static int32_t FromByteArray(Source source, int32_t offset, T& value) {
        const uint8_t* from = At(source, offset, sizeof(T));
        uint64_t bits = 0;
        for (size_t i = 0; i < sizeof(T); ++i) bits = bits << 8 | from[i];
        value = FromBits<T>(bits);
        return sizeof(T);
    }
    static int32_t FromByteArray(Source source, int32_t offset, float& value) {
        uint32_t bits;
        FromByteArrayLowFirst(source, offset, bits);
        value = std::bit_cast<float>(bits);
        return sizeof value;
    }
    static int32_t FromByteArray(Source source, int32_t offset, double& value) {
        uint64_t bits;
        FromByteArrayLowFirst(source, offset, bits);
        value = std::bit_cast<double>(bits);
        return sizeof value;
    }
    // What isn't UTF-8 reads as U+FFFD.
    static int32_t FromByteArray(Source source, int32_t offset, int32_t length, std::string& text);
    static int32_t FromByteArray(Source source, int32_t offset, int32_t size, std::vector<uint8_t>& block);
    static int32_t FromByteArray(Source source, int32_t offset, Vector3i& position);
    static int32_t FromByteArray(Source source, int32_t offset, Vector2i& position);
    static int32_t FromByteArray(Source source, int32_t offset, Guid& guid);

    // Integers of the few records that are low byte first.
    template <WholeNumber T>
    static int32_t ToByteArrayLowFirst(T value, Buffer buffer, int32_t offset) {
        uint8_t* to = At(buffer, offset, sizeof(T));
        for (size_t i = 0; i < sizeof(T); ++i) to[i] = static_cast<uint8_t>(static_cast<uint64_t>(value) >> (8 * i));
        return sizeof(T);
    }
    template <WholeNumber T>
    static int32_t FromByteArrayLowFirst(Source source, int32_t offset, T& value) {
        const uint8_t* from = At(source, offset, sizeof(T));
        uint64_t bits = 0;
        for (size_t i = 0; i < sizeof(T); ++i) bits |= uint64_t{from[i]} << (8 * i);
        value = FromBits<T>(bits);
        return sizeof(T);
    }

    static int32_t GetByteCount(std::string_view text) { return static_cast<int32_t>(text.size()); }

private:
    template <class Byte>
    static Byte* At(std::span<Byte> bytes, int32_t offset, size_t size) {
        if (offset < 0 || static_cast<size_t>(offset) > bytes.size() ||
            bytes.size() - static_cast<size_t>(offset) < size)
            ThrowOutside(offset, size, bytes.size());
        return bytes.data() + offset;
    }
    [[noreturn]] static void ThrowOutside(int32_t offset, size_t size, size_t length);

    template <class T>
    static T FromBits(uint64_t bits) {
        if constexpr (std::same_as<T, bool>)
            return bits == 1;
        else
            return static_cast<T>(bits);
    }
};

}  // namespace Vantor::Orbweave
