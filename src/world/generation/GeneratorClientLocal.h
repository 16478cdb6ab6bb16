#pragma once
#include "world/generation/IGenerator.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Makes the chunks on this device.
class GeneratorClientLocal : public IGenerator {
public:
    explicit GeneratorClientLocal(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
