/*
 * Turns the compass letter or direction of a page into a quarter-turn offset, which Rotate adds to
 * the directions that the page names.
 */
#include "tools/converter/CompassController.h"

#include <stdexcept>

#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

using enum Orbweave::Direction;

static constexpr const char* NoCompass = "can't set rotation";

CompassController::CompassController(Orbweave::Direction direction) : _direction(direction) {
    if (direction > West) throw std::invalid_argument(NoCompass);
}

// The index in the string is the value of the direction: S is 0, E 1, N 2 and W 3.
CompassController::CompassController(char letter)
    : _direction(Orbweave::Direction(std::string_view("SENW").find(letter))) {
    if (_direction > West) throw std::invalid_argument(NoCompass);
}

// Takes the single character right after the mark; a page that ends with the mark has none and
// throws.
CompassController CompassController::OfPage(std::string_view page) {
    constexpr std::string_view Mark = "<span id=\"north\" class=\"pull-left\">";
    const size_t place = page.find(Mark);
    if (place == page.npos || place + Mark.size() >= page.size()) throw std::invalid_argument(NoCompass);
    return CompassController(page[place + Mark.size()]);
}

Orbweave::Direction CompassController::Rotate(Orbweave::Direction named) const {
    // On a page with north at the top, North is 2 + 2 = 4, and 4 % 4 = 0 is South.
    return named > West ? named : Orbweave::Direction((int(named) + int(_direction)) % 4);
}

std::string CompassController::ToString() const {
    return "North=" + Orbweave::ToString(_direction);
}

}  // namespace Vantor::Cubora
