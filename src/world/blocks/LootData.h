#pragma once

#include <memory>
#include <vector>

#include "shared/types/ItemId.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

// How a row is drawn.
NAMED_ENUM(LootType, int32_t, Common = 0, Uncommon = 1, Rare = 2, Equiped = 3, Experience = 4)
// What the fortune of the player's tool does to it.
NAMED_ENUM(FortuneType, int32_t, None = 0, Multiplayer = 1, Additional = 2, Chance = 3)

// One row of a loot table.
struct LootItem {
    Cubora::LootType LootType = Cubora::LootType::Common;
    Cubora::FortuneType FortuneType = Cubora::FortuneType::None;
    // Marks what silk touch would have spared; the draw doesn't ask.
    bool SilkTouch = false;
    // Only copies of it are handed out. A row without one is drawn and gives nothing.
    std::shared_ptr<const Cubora::Item> Item = nullptr;
    // Of Common rows; the maximum counts.
    int MinCount = 0;
    int MaxCount = 0;
    float Probability = 0;
    // Of Experience rows, in points.
    int ExpMinCount = 0;
    int ExpMaxCount = 0;

    // How tables spell their rows: Some(ItemId::Coal, 0, 2).Chance(0.5f).
    static LootItem Of(std::shared_ptr<const Cubora::Item> item, int minCount = 1, int maxCount = 1);
    static LootItem Some(ItemId itemId, int minCount, int maxCount);
    static LootItem One(ItemId itemId) { return Some(itemId, 1, 1); }
    static LootItem Points(int minCount, int maxCount);
    LootItem Decor(uint8_t decorId) &&;
    LootItem Chance(float probability, Cubora::LootType lootType = Cubora::LootType::Common) &&;
    LootItem Fortune(Cubora::FortuneType fortuneType) &&;
    LootItem Silken() &&;
};

// The rows are drawn in order, each for itself.
struct LootData {
    std::vector<LootItem> LootItems;
};

}  // namespace Vantor::Cubora
