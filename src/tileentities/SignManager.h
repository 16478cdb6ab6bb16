#pragma once

#include "shared/types/BlockData.h"
#include "tileentities/KindManager.h"
#include "tileentities/Sign.h"

namespace Vantor::Cubora {

struct EvolvedBlocks;

class SignManager : public KindManager<Sign> {
public:
    using KindManager::KindManager;

    // Whether a sign may hang on such a block or stand on it.
    static bool CanSetSignTo(ItemId blockId);

    // Writes the sign's cell and notes the change; false without a wall or floor that holds it.
    bool BuildSign(const BlockData& currentBlock, Vector3i wp, const BlockData& newBlock, EvolvedBlocks& updated,
                   bool checkOnly);
    using KindManager::RegisterEntity;
    virtual bool RegisterEntity(Vector3i worldPos, ItemId id, const std::string& blockName);
    // One whose text isn't written yet; null without.
    virtual std::shared_ptr<Sign> GetBlankSign(Vector3i worldPos);
    std::shared_ptr<ITileEntity> Repair(Vector3iD worldPos) override;

    // Gives a new sign the text that the player typed, and tells the other players.
    void ComplementText(Vector3i worldPos, const std::string& text);
    // The text that came from another device. Only a guest lets it replace one.
    void UpdateSignText(Vector3iD worldPos, const std::string& text);

protected:
    std::shared_ptr<Sign> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
