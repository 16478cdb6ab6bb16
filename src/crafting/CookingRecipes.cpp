#include "crafting/CraftManager.h"
#include "items/Item.h"
#include "shared/types/PotionType.h"

namespace Vantor::Cubora {

using enum ItemId;

// Furnace and campfire. The first row of an item decides.
void AddFurnaceAndCampfireRecipes(CraftManager& manager) {
    struct Row {
        ItemId input;
        uint8_t inputDecor;
        ItemId output;
        uint8_t outputDecor = 0;
    };
    static constexpr Row Rows[] = {
        {Raw_Porkchop, 0, Cooked_Porkchop},
        {Sand, 0, Glass},
        {Sand, 1, Glass},
        {Raw_Beef, 0, Steak},
        {Raw_Bear, 0, Cooked_Bear},
        {Raw_Lion, 0, Cooked_Lion},
        {Raw_Fish, 0, Cooked_Fish},
        {Raw_Chicken, 0, Cooked_Chicken},
        {Raw_Fish, 0, Cooked_Fish},
        {Raw_Salmon, 0, Cooked_Salmon},
        {Potato_Item, 0, Baked_Potato},
        {Raw_Rabbit, 0, Cooked_Rabbit},
        {Iron_Ore, 0, Iron_Ingot},
        {Gold_Ore, 0, Gold_Ingot},
        {Cobblestone, 0, Stone},
        {Clay, 0, Brick},
        {Netherrack, 0, Nether_Brick_item},
        {Clay_Block, 0, Hardened_Clay},
        {Stone_Bricks, 0, Stone_Bricks, 2},
        {Diamond_Ore, 0, Diamond},
        {Lapis_Lazuli_Ore, 0, Dye, 4},
        {Coal_Ore, 0, Coal},
        {Emerald_Ore, 0, Emerald},
        {Nether_Quartz_Ore, 0, Nether_Quartz},
        {Wood, 0, Coal, 1},
        {Wood, 1, Coal, 1},
        {Wood, 2, Coal, 1},
        {Wood, 3, Coal, 1},
        {Wood, 4, Coal, 1},
        {Wood, 5, Coal, 1},
        {Cactus, 0, Dye, 2},
        {Sponge, 1, Sponge},
        {Redstone_Ore, 0, Redstone},
        {Iron_Axe, 0, Iron_nugget},
        {Iron_Boots, 0, Iron_nugget},
        {Iron_Chestplate, 0, Iron_nugget},
        {Iron_Helmet, 0, Iron_nugget},
        {Iron_Hoe, 0, Iron_nugget},
        {Iron_Leggings, 0, Iron_nugget},
        {Iron_Pickaxe, 0, Iron_nugget},
        {Iron_Shovel, 0, Iron_nugget},
        {Iron_Sword, 0, Iron_nugget},
        {HorseArmorIron, 0, Iron_nugget},
        {Golden_Axe, 0, Gold_Nugget},
        {Golden_Boots, 0, Gold_Nugget},
        {Golden_Chestplate, 0, Gold_Nugget},
        {Golden_Helmet, 0, Gold_Nugget},
        {Golden_Hoe, 0, Gold_Nugget},
        {Golden_Leggings, 0, Gold_Nugget},
        {Golden_Pickaxe, 0, Gold_Nugget},
        {Golden_Shovel, 0, Gold_Nugget},
        {Golden_Sword, 0, Gold_Nugget},
        {HorseArmorGolden, 0, Gold_Nugget},
        {SlopeSpecial, 33, SlopeStone},
    };
    for (const Row& row : Rows) {
        manager._furnaceRecipes.push_back(
            std::make_shared<FurnaceRecipes>(ItemSet::GetItem(row.input, row.inputDecor), ItemSet::GetItem(row.output, row.outputDecor)));
    }
    manager._campfireRecipes = {
        {Raw_Porkchop, Cooked_Porkchop},
        {Raw_Beef, Steak},
        {Raw_Chicken, Cooked_Chicken},
        {Raw_Bear, Cooked_Bear},
        {Raw_Lion, Cooked_Lion},
        {Raw_Rabbit, Cooked_Rabbit},
        {Raw_Fish, Cooked_Fish},
        {Raw_Salmon, Cooked_Salmon},
        {Potato_Item, Baked_Potato},
    };
}

void AddPotionRecipes(CraftManager& manager) {
    using enum PotionType;
    struct Row {
        PotionType bottle;
        int level;
        ItemId ingredient;
        PotionType output;
        int outputLevel = 0;
    };
    static constexpr Row Rows[] = {
        {WaterBottle, 0, Nether_Wart_Item, Akward},
        {WaterBottle, 0, Glowstone_Dust, Thick},
        {WaterBottle, 0, Spider_Eye, Mundane},
        {WaterBottle, 0, Blaze_Powder, Mundane},
        {WaterBottle, 0, Ghast_Tear, Mundane},
        {WaterBottle, 0, Redstone, Mundane},
        {WaterBottle, 0, Glistering_Melon, Mundane},
        {WaterBottle, 0, Magma_Cream, Mundane},
        {WaterBottle, 0, Rabbit_s_Foot, Mundane},
        {Akward, 0, Rabbit_s_Foot, Leaping},
        {WaterBottle, 0, Sugar, Mundane},
        {Akward, 0, Ghast_Tear, Regeneration},
        {Regeneration, 0, Redstone, Regeneration, 1},
        {Regeneration, 0, Glowstone_Dust, Regeneration, 2},
        {Akward, 0, Sugar, Swiftness},
        {Swiftness, 0, Redstone, Swiftness, 1},
        {Swiftness, 1, Glowstone_Dust, Swiftness, 2},
        {Swiftness, 0, Fermented_Spider_Eye, Slowness},
        {Swiftness, 1, Fermented_Spider_Eye, Slowness, 1},
        {Akward, 0, Magma_Cream, FireResistance},
        {FireResistance, 0, Redstone, FireResistance, 1},
        {Akward, 0, Spider_Eye, Poison},
        {Poison, 0, Redstone, Poison, 1},
        {Poison, 0, Glowstone_Dust, Poison, 2},
        {Poison, 0, Fermented_Spider_Eye, Harming},
        {Poison, 2, Fermented_Spider_Eye, Harming, 2},
        {Akward, 0, Glistering_Melon, Healing},
        {Healing, 0, Glowstone_Dust, Healing, 2},
        {Healing, 0, Fermented_Spider_Eye, Harming},
        {Healing, 2, Fermented_Spider_Eye, Harming, 2},
        {Akward, 0, Golden_Carrot, NightVision},
        {NightVision, 0, Redstone, NightVision, 1},
        {NightVision, 0, Fermented_Spider_Eye, Invisibility},
        {NightVision, 1, Fermented_Spider_Eye, Invisibility, 1},
        {WaterBottle, 0, Fermented_Spider_Eye, Weakness},
        {Weakness, 0, Redstone, Weakness, 1},
        {Akward, 0, Blaze_Powder, Strength},
        {Strength, 0, Redstone, Strength, 1},
        {Strength, 0, Glowstone_Dust, Strength, 2},
        {Leaping, 0, Redstone, Leaping, 1},
        {Leaping, 0, Glowstone_Dust, Leaping, 2},
        {Leaping, 0, Fermented_Spider_Eye, Slowness},
        {Leaping, 1, Fermented_Spider_Eye, Slowness, 1},
        {Harming, 0, Glowstone_Dust, Harming, 2},
        {Akward, 0, Pufferfish, WaterBreathing},
        {WaterBreathing, 0, Redstone, WaterBreathing, 1},
        {Invisibility, 0, Redstone, Invisibility, 1},
        {Slowness, 0, Redstone, Slowness, 1},
        {Swiftness, 0, Glowstone_Dust, Swiftness, 2},
    };
    auto bottle = [](ItemId kind, PotionType type, int level) { return ItemSet::GetItem(kind, static_cast<uint8_t>(type), level); };
    for (const Row& row : Rows) {
        manager.AddPotionRecipe(bottle(Potion, row.bottle, row.level), ItemSet::GetItem(row.ingredient, 0), bottle(Potion, row.output, row.outputLevel));
    }
    // With gunpowder every bottle can be thrown.
    ItemSet::Template gunpowder = ItemSet::GetItem(Gunpowder, 0);
    manager.AddPotionRecipe(bottle(Potion, WaterBottle, 0), gunpowder, bottle(Splash_Potion, WaterBottle, 0));
    for (const Row& row : Rows) {
        manager.AddPotionRecipe(bottle(Potion, row.output, row.outputLevel), gunpowder, bottle(Splash_Potion, row.output, row.outputLevel));
    }
}

}  // namespace Vantor::Cubora
