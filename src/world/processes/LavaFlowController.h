#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Lets lava flow.
class LavaFlowController {
public:
    explicit LavaFlowController(IServiceLocator& container);

    // Before a save: goes on for a while, then settles what still flows.
    void UpdateBeforeExit();
    // Settles what still flows.
    void SimulateLiquidsBeforeExit();
};

}  // namespace Vantor::Cubora
