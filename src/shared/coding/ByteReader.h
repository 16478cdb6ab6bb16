#pragma once

#include "shared/coding/ByteConverter.h"

namespace Vantor::Orbweave {

// Reads a record field by field. Every read that would pass the end throws std::out_of_range, before memory is taken;
// the position stays at the field that failed.
class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes, int32_t position = 0) : _bytes(bytes), _position(position) {}

    // Also as an enumeration: reader.Byte<Direction>(). No range check: unknown numbers pass through.
    template <WholeNumber T = uint8_t>
    T Byte() {
        return static_cast<T>(Field<uint8_t>());
    }
    bool Bool() { return Field<bool>(); }
    template <WholeNumber T = int16_t>
    T Int16() {
        return static_cast<T>(Field<int16_t>());
    }
    template <WholeNumber T = int32_t>
    T Int32() {
        return static_cast<T>(Field<int32_t>());
    }
    template <WholeNumber T = int64_t>
    T Int64() {
        return static_cast<T>(Field<int64_t>());
    }
    float Float() { return Field<float>(); }
    double Double() { return Field<double>(); }
    Vector3i Position3();
    Vector2i Position2();
    Guid Id();

    // With a count of bytes in front.
    std::string Text() { return TextBytes(Int32()); }
    std::vector<uint8_t> Block() { return Bytes(Int32()); }
    // Without.
    std::string TextBytes(int32_t length);
    std::vector<uint8_t> Bytes(int32_t size);

    // The number of elements that follow, each of at least so many bytes: more than the rest can hold, or fewer than
    // none, throws.
    int32_t Count(int32_t bytesEach);

    // In the width of its own type.
    template <WholeNumber T>
    T Number() {
        return Field<T>();
    }
    template <WholeNumber T>
    T NumberLowFirst() {
        return LowFirst<T>();
    }

    // Low byte first, for the few records that are.
    int16_t Int16LowFirst() { return LowFirst<int16_t>(); }
    int32_t Int32LowFirst() { return LowFirst<int32_t>(); }
    int64_t Int64LowFirst() { return LowFirst<int64_t>(); }

    void Skip(int32_t size);
    int32_t Position() const { return _position; }
    int32_t Remaining() const { return static_cast<int32_t>(_bytes.size()) - _position; }
    bool AtEnd() const { return Remaining() <= 0; }

private:
    template <class T>
    T Field() {
        T value;
        _position += ByteConverter::FromByteArray(_bytes, _position, value);
        return value;
    }
    template <class T>
    T LowFirst() {
        T value;
        _position += ByteConverter::FromByteArrayLowFirst(_bytes, _position, value);
        return value;
    }

    std::span<const uint8_t> _bytes;
    int32_t _position;
};

}  // namespace Vantor::Orbweave
