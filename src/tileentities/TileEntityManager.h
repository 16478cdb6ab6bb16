#pragma once
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own.
class TileEntityManager : public ITileEntityManager {
public:
    explicit TileEntityManager(IServiceLocator* container);
    std::shared_ptr<Door> GetDoor(Vector3i worldPos) override;
};

}  // namespace Vantor::Cubora
