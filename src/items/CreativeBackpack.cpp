#include "items/CreativeBackpack.h"

#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "ui/ILocalizationController.h"

namespace Vantor::Cubora {

CreativeBackpack::CreativeBackpack() {
    IServiceLocator* locator = IServiceLocator::Instance();
    ILocalizationController* texts = locator ? locator->LocalizationController() : nullptr;
    const std::pair<BlockInventoryType, const std::vector<ItemSet::Template>&> tabs[] = {
        {BlockInventoryType::Food, ItemSet::GetFoodItems()},
        {BlockInventoryType::Equipment, ItemSet::GetEquipmentItems()},
        {BlockInventoryType::Decoration, ItemSet::GetDecorationItems()},
        {BlockInventoryType::Blocks, ItemSet::GetBlocksItems()},
        {BlockInventoryType::Other, ItemSet::GetOtherItems()},
        {BlockInventoryType::Mechanisms, ItemSet::GetMechanismsItems()},
    };
    for (const auto& [tab, items] : tabs) {
        Groups& groups = _itemContainersByInventoryType[tab];
        for (const ItemSet::Template& item : items) {
            _allItems.push_back(item);
            _allItemsByNames.emplace_back(texts ? texts->GetSearchName(*item) : item->ToString(), item);
            auto group = std::find_if(groups.begin(), groups.end(),
                                      [&](const auto& known) { return known.first == item->ContainerType; });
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
