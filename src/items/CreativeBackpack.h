#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "items/ItemContainerType.h"
#include "items/ItemSet.h"
#include "shared/types/BlockInventoryType.h"

namespace Vantor::Cubora {

// Everything that the creative inventory offers, by tab and group. The items are the catalogue's templates.
class CreativeBackpack {
public:
    // A group's items, the groups in the order of their first items.
    using Groups = std::vector<std::pair<ItemContainerType, ItemSet::Templates>>;

    // Takes the names in the language of the moment.
    CreativeBackpack();
    // Null for tabs that hold nothing of the catalogue.
    const Groups* GetContainers(BlockInventoryType type) const;
    const ItemSet::Templates& GetFurniture() const { return ItemSet::GetFurnitureItems(); }              // spare
    const ItemSet::Templates& GetSharedFurniture() const { return ItemSet::GetSharedFurnitureItems(); }  // spare
    const ItemSet::Templates& GetAllItems() const { return _allItems; }
    // The shown names in upper case, for the search.
    const std::vector<std::pair<std::string, ItemSet::Template>>& GetAllItemsByNames() const {
        return _allItemsByNames;
    }

private:
    std::map<BlockInventoryType, Groups> _itemContainersByInventoryType;
    std::vector<std::pair<std::string, ItemSet::Template>> _allItemsByNames;
    ItemSet::Templates _allItems;
};

}  // namespace Vantor::Cubora
