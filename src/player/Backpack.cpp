#include "player/Backpack.h"

namespace Vantor::Cubora {

std::vector<SortedItem> Backpack::StackRecipeIngredients(const std::vector<std::shared_ptr<const Item>>& items,
                                                         bool considerDecor) {
    std::vector<SortedItem> groups;
    for (const auto& item : items) {
        if (!item) continue;
        int potionLevel = item->ItemProperties.Potion.Lvl;
        auto group = std::find_if(groups.begin(), groups.end(), [&](const SortedItem& known) {
            return known.ItemId == item->ItemId &&
                   (!considerDecor || (known.DecorId == item->DecorId && known.PotionLevel == potionLevel));
        });
        if (group == groups.end()) {
            groups.push_back({item->StackCount(), item->ItemId, item->DecorId, potionLevel});
        } else {
            group->StackCount += item->StackCount();
        }
    }
    return groups;
}

}  // namespace Vantor::Cubora
