#pragma once

#include <map>
#include <memory>

#include "shared/types/ItemId.h"

// The tables of recipes. Each enters its own into the craft manager; the books stand in the order in which they do so,
// which gives the ids.
namespace Vantor::Cubora {

class CraftManager;
class Item;

// All that is made in a grid, but for the three books that follow.
struct CraftingRecipe {
    static void AddRecipe(CraftManager& manager);
};

// Tools, swords and armour come in every shape and material. Their books also make the items, new ones at each call,
// from which the catalogue takes its templates.
using GearItems = std::map<Orbweave::ItemId, std::shared_ptr<Item>>;

struct ToolsRecipe {
    static GearItems GetItems();
    static void AddRecipe(CraftManager& manager);
};

struct WeaponRecipe {
    static GearItems GetItems();
    static void AddRecipe(CraftManager& manager);
};

struct ArmorRecipe {
    static GearItems GetItems();
    static void AddRecipe(CraftManager& manager);
};

struct FurnaceRecipesBook {
    static void AddRecipe(CraftManager& manager);
};

struct PotionRecipesBook {
    static void AddRecipe(CraftManager& manager);
};

struct CampfireRecipesBook {
    static void AddRecipes(CraftManager& manager);
};

}  // namespace Vantor::Cubora
