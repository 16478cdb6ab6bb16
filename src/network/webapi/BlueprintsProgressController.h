#pragma once

namespace Vantor::Cubora {

// The player's progress with shared blueprints.
class BlueprintsProgressController {
public:
    BlueprintsProgressController();
};

}  // namespace Vantor::Cubora
