#pragma once

#include <memory>
#include <vector>

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;
class Item;

class Chest : public ITileEntity {
public:
    Chest(IServiceLocator& container, bool isDuple, Vector3i position, std::shared_ptr<Chest> dupleNeighbor,
          std::string blockName, bool closeable);
    Chest() = default;

    std::string TileName() const override;
    Vector3i WorldPos() const override;
    bool Lock(IPlayerController* playerController) override;
    // Gathers the contents of a double chest in one of its halves.
    virtual void CheckNeighbour();
    // Whether something above keeps the lid shut.
    virtual bool GetClosed();
    void FillUpChest(const std::vector<std::shared_ptr<Item>>& items);
};

}  // namespace Vantor::Cubora
