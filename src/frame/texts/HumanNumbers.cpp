/*
 * Shortens a number to its first stage whose base isn't above it, which requires stages sorted
 * from the largest down; smaller numbers stay as they are.
 */
#include "frame/texts/HumanNumbers.h"

#include <fmt/format.h>
#include <algorithm>

namespace Vantor::Cubora {

std::string Helper::Shortened(uint64_t number, const NumberSettings& settings) {
    auto stage = std::find_if(settings.BaseStages.begin(), settings.BaseStages.end(),
                              [&](const NumberSettings::Element& element) { return element.IntBase <= number; });
    if (stage == settings.BaseStages.end()) return std::to_string(number);
    uint64_t limit = 1;
    for (int i = 1; i < settings.NumberLength; i++) limit *= 10;
    if (number / stage->IntBase >= limit) return std::to_string(number / stage->IntBase) + stage->Symbol;

    uint64_t scale = 1;
    // Adds a decimal for each digit missing from NumberLength. With length 3 and base 1000, 12345
    // has 12 whole units, so scale is 10, shown 123 and the result 12.3.
    for (uint64_t bound = limit; number / stage->IntBase < bound; bound /= 10) scale *= 10;
    const uint64_t shown = (number * scale + stage->IntBase / 2) / stage->IntBase;  // halves go up
    return fmt::format("{}{}", static_cast<double>(shown) / static_cast<double>(scale), stage->Symbol);
}

}  // namespace Vantor::Cubora
