/*
 * Draws the contents of a generated chest from two constant tables. Ten tries pick from the common
 * loot and keep about a third, diamonds join if anything was kept, and one last draw decides on
 * all the treasures together. Nothing is remembered between calls, and the caller receives freshly
 * cloned items.
 */
#include "world/generation/CaveGenerator.h"

#include "frame/RandomManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"

namespace Vantor::Cubora::CaveGenerator {

namespace {

// Those named twice are found more often.
constexpr ItemId ChestLoot[] = {ItemId::TNT,
                                ItemId::Torch,
                                ItemId::Bow,
                                ItemId::Flint_and_Steel,
                                ItemId::Shears,
                                ItemId::Gold_Ingot,
                                ItemId::Arrow,
                                ItemId::Bone,
                                ItemId::Cake_Block,
                                ItemId::Cake_Block,
                                ItemId::Bucket,
                                ItemId::Lava_Bucket,
                                ItemId::Iron_Ingot,
                                ItemId::Clay,
                                ItemId::String,
                                ItemId::Cookie,
                                ItemId::Egg,
                                ItemId::Gold_Ingot,
                                ItemId::Leather,
                                ItemId::Diamond_Helmet,
                                ItemId::Diamond_Chestplate,
                                ItemId::Diamond_Leggings,
                                ItemId::Diamond_Boots,
                                ItemId::Iron_Boots,
                                ItemId::Iron_Chestplate,
                                ItemId::Iron_Helmet,
                                ItemId::Iron_Leggings,
                                ItemId::Iron_Pickaxe,
                                ItemId::Iron_Shovel,
                                ItemId::Iron_Sword,
                                ItemId::Iron_Hoe,
                                ItemId::Iron_Axe,
                                ItemId::Diamond_Hoe,
                                ItemId::Diamond_Shovel,
                                ItemId::Diamon_Pickaxe,
                                ItemId::Diamon_Axe,
                                ItemId::Diamond_Sword,
                                ItemId::Leather_Boots,
                                ItemId::Leather_Cap,
                                ItemId::Leather_Pants,
                                ItemId::Leather_Tunic,
                                ItemId::Bread,
                                ItemId::Seeds,
                                ItemId::Gunpowder,
                                ItemId::Bed,
                                ItemId::Lapis_Lazuli_Block,
                                ItemId::Pumpkin_Pie,
                                ItemId::Pumpkin_Seeds,
                                ItemId::Melon_Seeds,
                                ItemId::Carrot_Item,
                                ItemId::Potato_Item,
                                ItemId::Beetroot_Seeds,
                                ItemId::Mushroom_Stew,
                                ItemId::Emerald_Ore,
                                ItemId::Emerald_Ore,
                                ItemId::Emerald_Ore,
                                ItemId::Saddle,
                                ItemId::Rabbit_Stew,
                                ItemId::Ender_Pearl,
                                ItemId::Blaze_Powder,
                                ItemId::Magma_Cream};

// An item with the highest draw, between 0 and 1, that still yields it.
struct Treasure {
    ItemId id;
    uint8_t decor;
    float chance;
};
constexpr Treasure Treasures[] = {{ItemId::NetherStar, 0, 0.02f},
                                  {ItemId::Trident, 0, 0.05f},
                                  {ItemId::Splash_Potion, 18, 0.15f},
                                  {ItemId::Crossbow, 0, 0.3f}};

}  // namespace

// The result may be empty: all ten tries fail in about 2 of 100 chests, as (2/3)^10 is 0.017, and
// then a draw above 0.3 adds no treasure either.
std::vector<std::shared_ptr<Item>> GetCeneratedChestItems() {
    std::vector<std::shared_ptr<Item>> items;
    auto add = [&](ItemId id, uint8_t decor, int count) { items.push_back(ItemSet::GetItemClone(id, decor, count)); };
    for (int draw = 0; draw < 10; draw++) {
        // The id is drawn before the try is kept or dropped. The same id can come up again and
        // then forms a separate stack.
        ItemId id = ChestLoot[RandomManager::Next(int(std::size(ChestLoot)))];
        if (RandomManager::Next(3) != 0) continue;
        add(id, 0, -1);
        int most = items.back()->MaxStackCount;
        // Stacks are filled from an eighth to half of their limit: 64 gives the range from 8 to
        // 32. A limit of 2 gives 0 to 1, which is why the count is raised to at least 1. Items
        // that don't stack keep the count of their clone.
        if (most >= 2) items.back()->SetStackCount(std::max(1, RandomManager::Next(most / 8, most / 2)));
    }
    // Diamonds only accompany other loot, so a chest without any kept draw has none.
    if (!items.empty()) add(ItemId::Diamond, 0, RandomManager::Next(1, 8));
    // One draw for all: who finds the rarest finds the others too.
    float luck = RandomManager::NextFloat();
    for (const Treasure& treasure : Treasures)
        if (luck <= treasure.chance) add(treasure.id, treasure.decor, 1);
    return items;
}

}  // namespace Vantor::Cubora::CaveGenerator
