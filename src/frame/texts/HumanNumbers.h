#pragma once
#include <concepts>
#include <cstdint>
#include <string>

#include "frame/settings/NumberSettings.h"

namespace Vantor::Cubora {

namespace Helper {

std::string Shortened(uint64_t number, const NumberSettings& settings);
// 1500 as 1.5k. Negative numbers count as 0.
template <std::integral T>
std::string ToHumanReadable(T number, const NumberSettings& settings = NumberSettings::Default) {
    return Shortened(number > 0 ? static_cast<uint64_t>(number) : 0, settings);
}

}  // namespace Helper

}  // namespace Vantor::Cubora
