#pragma once

#include "shared/coding/ByteConverter.h"

namespace Vantor::Orbweave {

// Writes a record field by field into a buffer that grows. A field's name tells its width; numbers are cut to it.
class ByteWriter {
public:
    explicit ByteWriter(size_t expectedSize = 0) { _bytes.reserve(expectedSize); }

    ByteWriter& Byte(WholeNumber auto value) { return Field(static_cast<uint8_t>(value)); }
    ByteWriter& Bool(bool value) { return Field(value); }
    ByteWriter& Int16(WholeNumber auto value) { return Field(static_cast<int16_t>(value)); }
    ByteWriter& Int32(WholeNumber auto value) { return Field(static_cast<int32_t>(value)); }
    ByteWriter& Int64(WholeNumber auto value) { return Field(static_cast<int64_t>(value)); }
    ByteWriter& Float(float value) { return Field(value); }
    ByteWriter& Double(double value) { return Field(value); }
    ByteWriter& Position(const Vector3i& value);
    ByteWriter& Position(const Vector2i& value);
    ByteWriter& Id(const Guid& value);

    // With its count of bytes as a 32-bit integer in front.
    ByteWriter& Text(std::string_view text) { return Int32(text.size()).TextBytes(text); }
    ByteWriter& Block(std::span<const uint8_t> bytes) { return Int32(bytes.size()).Bytes(bytes); }
    // Without a count.
    ByteWriter& TextBytes(std::string_view text);
    ByteWriter& Bytes(std::span<const uint8_t> bytes);

    // In the width of its own type.
    ByteWriter& Number(WholeNumber auto value) { return Field(value); }
    ByteWriter& NumberLowFirst(WholeNumber auto value) { return LowFirst(value); }

    // Low byte first, for the few records that are.
    ByteWriter& Int16LowFirst(WholeNumber auto value) { return LowFirst(static_cast<int16_t>(value)); }
    ByteWriter& Int32LowFirst(WholeNumber auto value) { return LowFirst(static_cast<int32_t>(value)); }
    ByteWriter& Int64LowFirst(WholeNumber auto value) { return LowFirst(static_cast<int64_t>(value)); }

    int32_t Size() const { return static_cast<int32_t>(_bytes.size()); }
    const std::vector<uint8_t>& Written() const { return _bytes; }
    std::vector<uint8_t> Take() { return std::move(_bytes); }
    void Clear() { _bytes.clear(); }

private:
    ByteWriter& Field(auto value) {
        size_t offset = Grow(sizeof value);
        ByteConverter::ToByteArray(value, _bytes, static_cast<int32_t>(offset));
        return *this;
    }
    ByteWriter& LowFirst(auto value) {
        size_t offset = Grow(sizeof value);
        ByteConverter::ToByteArrayLowFirst(value, _bytes, static_cast<int32_t>(offset));
        return *this;
    }
    size_t Grow(size_t size) {
        size_t offset = _bytes.size();
        _bytes.resize(offset + size);
        return offset;
    }

    std::vector<uint8_t> _bytes;
};

}  // namespace Vantor::Orbweave
