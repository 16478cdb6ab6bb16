/*
 * Builds the creative inventory once, in the constructor: six tabs are read from the filler, and
 * each template goes into the full list, the search list and a group of its tab.
 */
#include "items/CreativeBackpack.h"

#include <algorithm>

#include "engine/text/Language.h"
#include "items/BackpackFillers.h"
#include "items/Item.h"

namespace Vantor::Cubora {

CreativeBackpack::CreativeBackpack() {
    using enum BlockInventoryType;
    const CreativeBackpackFiller tabs;
    for (BlockInventoryType tab : {Food, Equipment, Decoration, Blocks, Other, Mechanisms}) {
        Groups& groups = _itemContainersByInventoryType[tab];
        // The dereference relies on the filler returning null for None alone, which isn't among
        // these tabs.
        for (const ItemSet::Template& item : *tabs.GetCreativeBackpackItems(tab)) {
            _allItems.push_back(item);
            _allItemsByNames.emplace_back(Engine::SearchKey(item->GetDescription()), item);
            auto group = std::ranges::find(groups, item->ContainerType, &Groups::value_type::first);
            // Groups keep the order in which their types first appear: types 2, 5, 2 give group 2
            // with two items, then group 5.
            if (group == groups.end()) group = groups.insert(groups.end(), {item->ContainerType, {}});
            group->second.push_back(item);
        }
    }
}

const CreativeBackpack::Groups* CreativeBackpack::GetContainers(BlockInventoryType type) const {
    auto found = _itemContainersByInventoryType.find(type);
    return found == _itemContainersByInventoryType.end() ? nullptr : &found->second;
}

}  // namespace Vantor::Cubora
