#pragma once
#include "world/render/IMeshBuilderUpdater.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own.
class MeshBuilderUpdateController : public IMeshBuilderUpdater {
public:
    explicit MeshBuilderUpdateController(IServiceLocator* container);
    void StopRunning() override;
};

}  // namespace Vantor::Cubora
