#pragma once

#include "entities/ai/DropManagerBase.h"

namespace Vantor::Cubora {

// The drop manager of every world: its items move and age while the world is built.
class DropManagerClient : public DropManagerBase {
public:
    explicit DropManagerClient(IServiceLocator* container);

private:
    void OnWorldBuilded();
    void DetachEvents();
};

}  // namespace Vantor::Cubora
