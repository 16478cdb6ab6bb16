#pragma once

#include "shared/types/BlockData.h"
#include "tileentities/IBaseTileEntityManager.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
struct EvolvedBlocks;
class Sign;

class SignManager : public IBaseTileEntityManager {
public:
    // Whether a sign may hang on such a block or stand on it.
    static bool CanSetSignTo(ItemId blockId);

    // Writes the sign's cell and notes the change; false without a wall or floor that holds it.
    static bool BuildSign(const BlockDataPosition& place, const BlockData& newBlock, EvolvedBlocks& updated,
                          bool checkOnly);
    using IBaseTileEntityManager::RegisterEntity;
    virtual bool RegisterEntity(Vector3i worldPos, ItemId id, const std::string& blockName) = 0;
    // One whose text isn't written yet; null without.
    virtual std::shared_ptr<Sign> GetSign(Vector3i worldPos) = 0;
};

}  // namespace Vantor::Cubora
