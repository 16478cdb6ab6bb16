#pragma once
#include "player/building/IBuildManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Builds and digs for nobody in particular.
class BuildManagerBase : public IBuildManager {
public:
    explicit BuildManagerBase(IServiceLocator* container);
    bool CheckFallingBlock(const BlockDataPosition& position, bool checkVines) override;
    bool CheckFallingBlock(Vector3i position, bool checkVines) override;
};

}  // namespace Vantor::Cubora
