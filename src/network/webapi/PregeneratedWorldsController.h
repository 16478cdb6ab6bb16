#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The catalogue of shared worlds.
class PregeneratedWorldsController {
public:
    void Init(IServiceLocator* container);
    void ClearIconCache();
};

}  // namespace Vantor::Cubora
