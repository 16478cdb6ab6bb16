#pragma once
#include "world/generation/IGenerator.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Gets the chunks from the world's host.
class GeneratorClientRemote : public IGenerator {
public:
    explicit GeneratorClientRemote(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
