#pragma once

namespace Vantor::Cubora {

// Measures the worlds' folders.
class WorldsSizeCalc {
public:
    WorldsSizeCalc();
    // Measures them again.
    void RecalculateSizes();
};

}  // namespace Vantor::Cubora
