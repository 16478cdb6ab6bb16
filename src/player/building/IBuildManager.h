#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class PaintingController;

// Places and destroys blocks with all that follows for their neighbours.
class IBuildManager {
public:
    virtual ~IBuildManager() = default;

    virtual Cubora::PaintingController& PaintingController() = 0;

    // Lets an unsupported column fall; true when something does.
    virtual bool CheckFallingBlock(const BlockDataPosition& position, bool checkVines) = 0;
    virtual bool CheckFallingBlock(Vector3i position, bool checkVines) = 0;

    // Destroys a block that something else than a player took away.
    virtual void ProcessDestroy(const BlockDataPosition& position, const BlockData& data, bool setAir, bool drop);
};

}  // namespace Vantor::Cubora
