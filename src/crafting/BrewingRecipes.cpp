/*
 * Fills the potion list of a CraftManager from one table. Each row becomes a recipe that turns a
 * bottle and an ingredient into another bottle. Each result, and the water bottle, then gets a
 * second kind of recipe that turns it with gunpowder into a splash potion. Bottle packs a potion
 * into an item template, with the type as the variant and the level beside it.
 */
#include "crafting/CraftManager.h"
#include "crafting/RecipeBooks.h"
#include "shared/types/PotionType.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using enum PotionType;

// One brewing step. Past the water bottle the levels follow a pattern: redstone takes a potion
// from 0 to 1, glowstone dust brings it to 2, and a fermented spider eye keeps the level, so
// Poison 2 becomes Harming 2.
struct BrewingRow {
    PotionType Bottle;
    int Level;
    ItemId Ingredient;
    PotionType Output;
    int OutputLevel = 0;
};

// clang-format off
constexpr BrewingRow Rows[] = {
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
// clang-format on

ItemSet::Template Bottle(ItemId kind, PotionType type, int level) {
    // The variant is one byte, so the values of PotionType must stay within 0 to 255.
    return ItemSet::GetItem(kind, static_cast<uint8_t>(type), level);
}

// With gunpowder every bottle can be thrown.
void AddSplashRecipe(CraftManager& manager, PotionType type, int level) {
    manager.AddPotionRecipe(Bottle(Potion, type, level), ItemSet::GetItem(Gunpowder, 0),
                            Bottle(Splash_Potion, type, level));
}

}  // namespace

void PotionRecipesBook::AddRecipe(CraftManager& manager) {
    for (const BrewingRow& row : Rows) {
        manager.AddPotionRecipe(Bottle(Potion, row.Bottle, row.Level), ItemSet::GetItem(row.Ingredient, 0),
                                Bottle(Potion, row.Output, row.OutputLevel));
    }
    // No row yields the water bottle, so the loop below would miss it.
    AddSplashRecipe(manager, WaterBottle, 0);
    // Several rows can share a result, as eight do with Mundane. AddPotionRecipe then appends an
    // equal splash recipe each time, while its lists of bottles and ingredients go through
    // AddOnce.
    for (const BrewingRow& row : Rows) AddSplashRecipe(manager, row.Output, row.OutputLevel);
}

}  // namespace Vantor::Cubora
