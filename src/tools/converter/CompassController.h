#pragma once
#include <string>
#include <string_view>

#include "shared/types/Direction.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Which way a page is turned. All throw std::invalid_argument for what is no compass.
class CompassController {
public:
    // One of South, East, North and West.
    explicit CompassController(Orbweave::Direction direction);
    // N, E, S or W.
    explicit CompassController(char letter);
    static CompassController OfPage(std::string_view page);

    Orbweave::Direction Direction() const { return _direction; }
    // The game's direction opposite to one that the page names; up and down stay.
    Orbweave::Direction Rotate(Orbweave::Direction named) const;
    // As in "North=West".
    std::string ToString() const;  // spare

private:
    Orbweave::Direction _direction;
};

}  // namespace Vantor::Cubora
