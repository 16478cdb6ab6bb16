#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <fmt/format.h>

#include <string>

#include "engine/maths/Maths.h"

// Colour tags for consoles that show rich text.
namespace Vantor::Cubora::DebugHelpers {

constexpr Engine::Color ColorRed{0.5294f, 0, 0, 1};
constexpr Engine::Color ColorBlue{0, 0, 0.5294f, 1};
constexpr Engine::Color ColorOrange{0.7568f, 0.4078f, 0, 1};
constexpr Engine::Color ColorGreen{0.1254f, 0.3843f, 0, 1};

// Without arguments the message stands as it is; with them it is their format.
template <class... Args>
std::string GetColoredMessage(Engine::Color color, std::string_view message, const Args&... args) {
    auto byte = [](float part) { return int32_t(part * 255) & 0xFF; };
    const std::string text = sizeof...(args) ? fmt::format(fmt::runtime(message), args...) : std::string(message);
    return fmt::format("<color=#{0:02X}{1:02X}{2:02X}>{3}</color>", byte(color.r), byte(color.g), byte(color.b), text);
}

std::string GetRedMessage(std::string_view message, const auto&... args) {
    return GetColoredMessage(ColorRed, message, args...);
}
std::string GetBlueMessage(std::string_view message, const auto&... args) {
    return GetColoredMessage(ColorBlue, message, args...);
}
std::string GetOrangeMessage(std::string_view message, const auto&... args) {
    return GetColoredMessage(ColorOrange, message, args...);
}
std::string GetGreenMessage(std::string_view message, const auto&... args) {
    return GetColoredMessage(ColorGreen, message, args...);
}

}  // namespace Vantor::Cubora::DebugHelpers
