#pragma once
#include "world/generation/IGenerator.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The chunks of server minigames.
class GeneratorMinigame : public IGenerator {
public:
    explicit GeneratorMinigame(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
