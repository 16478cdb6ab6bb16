#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Orbweave {

// A 128-bit identifier.
class Guid {
public:
    static const Guid Empty;

    constexpr Guid() = default;
    // Exactly 16 bytes in stored form, else ArgumentError.
    explicit Guid(std::span<const uint8_t> bytes);
    // Any of the text forms, else FormatError.
    explicit Guid(std::string_view text);

    static Guid NewGuid();

    // The stored form: the first three groups low byte first, then eight single bytes.
    std::vector<uint8_t> ToByteArray() const;
    void CopyTo(std::span<uint8_t, 16> bytes) const;

    // Format D (dashes, the default), N (digits only), B ({…}), P ((…)) or X (hexadecimal numbers).
    std::string ToString(std::string_view format = "D") const;

    int32_t GetHashCode() const;
    // −1, 0 or 1: group by group, as unsigned numbers.
    constexpr int32_t CompareTo(const Guid& other) const { return *this < other ? -1 : *this == other ? 0 : 1; }

    friend constexpr auto operator<=>(const Guid&, const Guid&) = default;

private:
    uint32_t _a = 0;
    uint16_t _b = 0;
    uint16_t _c = 0;
    std::array<uint8_t, 8> _rest{};
};

inline constexpr Guid Guid::Empty{};

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Guid> {
    size_t operator()(const Vantor::Orbweave::Guid& guid) const { return static_cast<uint32_t>(guid.GetHashCode()); }
};
