#pragma once

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class IServiceLocator;

class PortalManager {
public:
    explicit PortalManager(IServiceLocator* container = nullptr);

    // Fills the obsidian frame around the cell, if there is one. The player may be missing.
    bool ActivatePortal(IPlayerController* playerController, Vector3i blockWorldPos);
};

}  // namespace Vantor::Cubora
