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
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    // In place of the catalogue's item.
    std::shared_ptr<const Item> Template = nullptr;
    // Of Common rows; the maximum counts.
    int MinCount = 1;
    int MaxCount = 1;
    float Probability = 1;
    // Of Experience rows, in points.
    int ExpMinCount = 0;
    int ExpMaxCount = 0;

    // How tables spell their rows: Some(ItemId::Coal, 0, 2).Chance(0.5f).
    static LootItem Some(Orbweave::ItemId itemId, int minCount, int maxCount) {
        return {.ItemId = itemId, .MinCount = minCount, .MaxCount = maxCount};
    }
    static LootItem One(Orbweave::ItemId itemId) { return Some(itemId, 1, 1); }
    static LootItem Points(int minCount, int maxCount) {
        return {.LootType = Cubora::LootType::Experience,
                .ItemId = Orbweave::ItemId::XpOrb,
                .ExpMinCount = minCount,
                .ExpMaxCount = maxCount};
    }
    LootItem Decor(uint8_t decorId) && {
        DecorId = decorId;
        return std::move(*this);
    }
    LootItem Chance(float probability, Cubora::LootType lootType = Cubora::LootType::Common) && {
        Probability = probability;
        LootType = lootType;
        return std::move(*this);
    }
    LootItem Fortune(Cubora::FortuneType fortuneType) && {
        FortuneType = fortuneType;
        return std::move(*this);
    }
};

// The rows are drawn in order, each for itself.
struct LootData {
    std::vector<LootItem> LootItems;
};

}  // namespace Vantor::Cubora
