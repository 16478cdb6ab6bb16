/*
 * Builds the rows of loot tables. A static function makes the row, and the others change a
 * temporary and hand it on, so calls can be chained in one expression.
 */
#include "world/blocks/LootData.h"

#include "engine/core/Object.h"
#include "items/Item.h"
#include "items/ItemSet.h"

namespace Vantor::Cubora {

LootItem LootItem::Of(std::shared_ptr<const Cubora::Item> item, int minCount, int maxCount) {
    return {.Item = std::move(item), .MinCount = minCount, .MaxCount = maxCount, .Probability = 1};
}

LootItem LootItem::Some(ItemId itemId, int minCount, int maxCount) {
    return Of(ItemSet::GetItem(itemId, 0), minCount, maxCount);
}

LootItem LootItem::Points(int minCount, int maxCount) {
    return {.LootType = Cubora::LootType::Experience,
            .Item = ItemSet::GetXpOrbItem(1),
            .Probability = 1,
            .ExpMinCount = minCount,
            .ExpMaxCount = maxCount};
}

// Swaps the whole item for one of the same id, so the row needs its item before this call.
LootItem LootItem::Decor(uint8_t decorId) && {
    Item = ItemSet::GetItem(Engine::Need(Item.get()).ItemId, decorId);
    return std::move(*this);
}

// Also sets the loot type, so without a second argument the row becomes Common.
LootItem LootItem::Chance(float probability, Cubora::LootType lootType) && {
    Probability = probability;
    LootType = lootType;
    return std::move(*this);
}

LootItem LootItem::Fortune(Cubora::FortuneType fortuneType) && {
    FortuneType = fortuneType;
    return std::move(*this);
}

LootItem LootItem::Silken() && {
    SilkTouch = true;
    return std::move(*this);
}

}  // namespace Vantor::Cubora
