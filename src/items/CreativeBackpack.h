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
    using Groups = std::vector<std::pair<ItemContainerType, std::vector<ItemSet::Template>>>;

    CreativeBackpack();
    // Null for tabs that hold nothing of the catalogue.
    const Groups* GetContainers(BlockInventoryType type) const;
    std::vector<ItemSet::Template> GetFurniture() const { return ItemSet::GetFurnitureItems(); }
    std::vector<ItemSet::Template> GetSharedFurniture() const { return ItemSet::GetSharedFurnitureItems(); }
    const std::vector<ItemSet::Template>& GetAllItems() const { return _allItems; }
    // The shown names in upper case, for the search.
    const std::vector<std::pair<std::string, ItemSet::Template>>& GetAllItemsByNames() const {
        return _allItemsByNames;
    }

private:
    std::map<BlockInventoryType, Groups> _itemContainersByInventoryType;
    std::vector<std::pair<std::string, ItemSet::Template>> _allItemsByNames;
    std::vector<ItemSet::Template> _allItems;
};

}  // namespace Vantor::Cubora
