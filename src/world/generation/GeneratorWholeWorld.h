#pragma once
#include "world/generation/IGenerator.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Loads a stored world whole.
class GeneratorWholeWorld : public IGenerator {
public:
    explicit GeneratorWholeWorld(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
