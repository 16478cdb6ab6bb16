#pragma once

namespace Vantor::Cubora {

// The player's coins.
class CoinsController {
public:
    CoinsController();
};

}  // namespace Vantor::Cubora
