#pragma once
#include "shared/types/BlockData.h"
#include "tileentities/BaseTileEntityManager.h"

namespace Vantor::Cubora {

// The engines of pistons and their heads.
class PistonManager : public BaseTileEntityManager {
public:
    using BaseTileEntityManager::BaseTileEntityManager;

    using BaseTileEntityManager::RegisterEntity;
    // For a cell that the world may not show yet.
    virtual bool RegisterEntity(Vector3i worldPos, const std::string& blockName, const BlockData& data) = 0;
};

}  // namespace Vantor::Cubora
