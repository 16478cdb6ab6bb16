#pragma once
#include <charconv>
#include <cstdint>
#include <optional>
#include <string_view>

namespace Vantor::Cubora {

// Decimal, with a sign and blanks around it if it likes. None for anything else, and beyond the type.
template <class T = int32_t>
std::optional<T> ParseWholeNumber(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace Vantor::Cubora
