#pragma once

#include "tileentities/IBaseTileEntityManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// What the managers of all kinds of tile entities share.
class BaseTileEntityManager : public IBaseTileEntityManager {
public:
    explicit BaseTileEntityManager(IServiceLocator* container) : Container(container) {}

    std::shared_ptr<ITileEntity> GetEntity(Vector3i worldPos) override;
    using IBaseTileEntityManager::RegisterEntity;
    bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3i worldPos, const std::string& blockName) override;

protected:
    IServiceLocator* Container;
};

}  // namespace Vantor::Cubora
