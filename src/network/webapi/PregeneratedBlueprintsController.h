#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The catalogue of shared blueprints.
class PregeneratedBlueprintsController {
public:
    void Init(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
