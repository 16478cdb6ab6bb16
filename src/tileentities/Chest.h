#pragma once

#include <memory>
#include <vector>

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Backpack;
class IServiceLocator;
class Item;

class Chest : public BaseTileEntity {
public:
    Chest(IServiceLocator& container, bool isDuple, Vector3i position, std::shared_ptr<Chest> dupleNeighbor,
          std::string blockName, bool closeable);
    Chest() = default;

    // Gathers the contents of a double chest in one of its halves.
    virtual void CheckNeighbour();
    // Whether something above keeps the lid shut.
    virtual bool GetClosed();
    void FillUpChest(const std::vector<std::shared_ptr<Item>>& items);
    // What it holds.
    std::shared_ptr<Backpack> Inventory() const;
};

}  // namespace Vantor::Cubora
