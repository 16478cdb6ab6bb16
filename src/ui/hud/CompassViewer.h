#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// The compass strip at the top of the HUD.
class CompassViewer : public Engine::Component {
public:
    void Init(IClientPlayerController& player);
    void Activate(bool active);
};

}  // namespace Vantor::Cubora
