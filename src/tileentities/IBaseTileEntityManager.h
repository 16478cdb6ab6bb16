#pragma once

#include <memory>
#include <string>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class ITileEntity;

// All tile entities of one kind, by their place.
class IBaseTileEntityManager {
public:
    virtual ~IBaseTileEntityManager() = default;

    // Null without one.
    virtual std::shared_ptr<ITileEntity> GetEntity(Vector3i worldPos) = 0;
    // False when there is one already.
    virtual bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3i worldPos,
                                const std::string& blockName) = 0;
    // A new one for the cell that stands there.
    virtual bool RegisterEntity(Vector3i worldPos, const std::string& blockName) = 0;
};

}  // namespace Vantor::Cubora
