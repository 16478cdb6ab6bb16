#pragma once

#include "shared/types/BlockData.h"
#include "tileentities/BaseTileEntityManager.h"

namespace Vantor::Cubora {

struct EvolvedBlocks;
class Sign;

class SignManager : public BaseTileEntityManager {
public:
    using BaseTileEntityManager::BaseTileEntityManager;

    // Whether a sign may hang on such a block or stand on it.
    static bool CanSetSignTo(ItemId blockId);

    // Writes the sign's cell and notes the change; false without a wall or floor that holds it.
    bool BuildSign(const BlockData& currentBlock, Vector3i wp, const BlockData& newBlock, EvolvedBlocks& updated,
                   bool checkOnly);
    using BaseTileEntityManager::RegisterEntity;
    bool RegisterEntity(Vector3i worldPos, const std::string& blockName) override;
    virtual bool RegisterEntity(Vector3i worldPos, ItemId id, const std::string& blockName);
    // One whose text isn't written yet; null without.
    virtual std::shared_ptr<Sign> GetSign(Vector3i worldPos);
};

}  // namespace Vantor::Cubora
