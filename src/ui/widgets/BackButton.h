#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Makes the button on its object go back, as the Escape key does.
class BackButton : public Engine::Component {
public:
    void OnCreate() override;
};

}  // namespace Vantor::Cubora
