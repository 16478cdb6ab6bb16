#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Values that JSON carries as text. A text of another form reads as nothing.
namespace Vantor::Cubora::WireText {

// Time spans: "-1.02:03:04.5000000"; sign, days and fraction only where there are any.
std::string FromSeconds(double seconds);
std::optional<double> ToSeconds(const std::string& text);

// Dates after ISO 8601, from and to UTC ticks; one that names no zone counts as UTC.
std::string FromTicks(int64_t ticks);  // spare
std::optional<int64_t> ToTicks(const std::string& text);

// Base64.
std::string FromBytes(std::span<const uint8_t> bytes);
std::optional<std::vector<uint8_t>> ToBytes(std::string_view text);

}  // namespace Vantor::Cubora::WireText
