/*
 * Draws coins and perhaps one further gift for a gift box, two draws that don't depend on each
 * other.
 */
#include "frame/RandomManager.h"
#include "items/ItemSet.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

constexpr uint8_t LastDecor = 11;

// The item of a gift box beside the coins: by the box's decor, and by chance.
struct Gift {
    ItemId Id;
    uint8_t DecorId = 0;
    int Count = -1;
    int PotionLvl = 0;
};

constexpr Gift Gifts[4][3] = {
    {{TNT, 0, 5}, {Potion, 5}, {Splash_Potion, 15, -1, 2}},
    {{Cooked_Chicken, 0, 5}, {Potion, 6}, {Bed}},
    {{Coal, 0, 5}, {Torch, 0, 10}, {Redstone, 0, 5}},
    {{Iron_Ore, 0, 10}, {Cake_Block, 0, 5}, {Gold_Ore, 0, 10}},
};

}  // namespace

DropSet::Items DropSet::GetDropForGiftBox(uint8_t decorId) {
    Items items;
    auto add = [&](const Gift& gift) {
        if (auto item = ItemSet::GetItemClone(gift.Id, gift.DecorId, gift.Count, gift.PotionLvl))
            items.push_back(std::move(item));
    };

    float coins = RandomManager::NextFloat();
    // 300 coins in 5 of 100 boxes, 10 in 90 and none in the rest.
    if (coins < 0.95f) add({Coin, 0, coins < 0.05f ? 300 : 10});
    if (RandomManager::Next(2) != 1) return items;
    int choice = RandomManager::Next(3);
    // The choice is drawn before this check, so the decor doesn't change how many random numbers
    // are used. Decor 6 reads row 2, the one with coal.
    if (decorId <= LastDecor) add(Gifts[decorId % 4][choice]);
    return items;
}

}  // namespace Vantor::Cubora
