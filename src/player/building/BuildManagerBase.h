#pragma once
#include "player/building/IBuildManager.h"
#include "world/blocks/PaintingController.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Builds and digs for nobody in particular.
class BuildManagerBase : public IBuildManager {
public:
    explicit BuildManagerBase(IServiceLocator* container);
    Cubora::PaintingController& PaintingController() override { return _paintingController; }
    bool CheckFallingBlock(const BlockDataPosition& position, bool checkVines) override;
    bool CheckFallingBlock(Vector3i position, bool checkVines) override;

private:
    Cubora::PaintingController _paintingController;
};

}  // namespace Vantor::Cubora
