#pragma once
#include "redstone/PistonEngine.h"
#include "shared/types/BlockData.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

// The engines of pistons and their heads.
class PistonManager : public KindManager<PistonEngine> {
public:
    using KindManager::KindManager;

    using KindManager::RegisterEntity;
    // For a cell that the world may not show yet.
    bool RegisterEntity(Vector3iD worldPos, const std::string& blockName, const BlockData& data);

protected:
    std::shared_ptr<PistonEngine> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
