#pragma once
#include "entities/ai/IDropManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own.
class DropManagerClient : public IDropManager {
public:
    explicit DropManagerClient(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
