#pragma once

namespace Vantor::Cubora {

// Measures the worlds' folders.
class WorldsSizeCalc {
public:
    WorldsSizeCalc();
};

}  // namespace Vantor::Cubora
