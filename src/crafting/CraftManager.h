#pragma once
#include <memory>

#include "crafting/Recipes.h"
#include "engine/core/Event.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;

// All recipes. Filled at its first use; only tipped arrows may follow. Crafting is for the main thread.
class CraftManager {
public:
    // An ingredient: the key character of a pattern, and what lies in its cells.
    struct Key {
        char Name;
        ItemId Item;
        int DecorId = 0;
    };

    static CraftManager& Instance();

    // The recipe's id, and whether it worked.
    Engine::Event<int, bool> OnCraft;

    // --- Crafting. Recipes in the order of their ids, from 0.
    const std::vector<std::shared_ptr<const IRecipe>>& GetCraftRecipes() const { return _craftRecipes; }
    std::shared_ptr<const IRecipe> GetRecipe(int recipeId) const;
    // Takes the ingredients out of the player's backpack and gives the result; what doesn't fit is thrown before the
    // player. False, with nothing changed, when something is missing.
    bool Craft(IPlayerController& playerController, const IRecipe& recipe, IServiceLocator& container);
    // The rows of the pattern follow each other without a break: "## ## ## ".
    void AddRecipe(ItemSet::Template resultItem, const std::string& pattern, const std::vector<Key>& keys, bool considerDecor,
                   std::vector<ItemSet::Template> refuseItems = {});
    // Eight arrows and a potion; does nothing when there is such a recipe.
    void AddTippedArrowRecipe(uint8_t potion, int potionLevel);

    // --- Smelting. Only the kind of item decides, not its variant.
    const std::vector<std::shared_ptr<const FurnaceRecipes>>& GetFurnaceRecipes() const { return _furnaceRecipes; }
    bool IsFurnaceIngredient(const Item& item) const { return GetCookedItem(item) != nullptr; }
    ItemSet::Template GetCookedItem(const Item& inputItem) const;
    const std::vector<CampfireRecipe>& GetCampfireRecipes() const { return _campfireRecipes; }
    bool CanCookOnCampfire(ItemId input) const;
    std::shared_ptr<Item> GetCampfireProduct(ItemId input) const;

    // --- Brewing
    const std::vector<std::shared_ptr<const PotionRecipes>>& GetPotionRecipes() const { return _potionRecipes; }
    const std::vector<ItemSet::Template>& PotionIngridients() const { return _potionIngredients; }
    const std::vector<ItemSet::Template>& Potions() const { return _potions; }
    void AddPotionRecipe(ItemSet::Template potionItem, ItemSet::Template ingredient, ItemSet::Template outputItem);

private:
    friend void AddFurnaceAndCampfireRecipes(CraftManager& manager);
    CraftManager();
    static void GetResultItem(IPlayerController& playerController, ItemId itemId, uint8_t decorId, int count, int potionLevel,
                              IServiceLocator& container);

    int _recipeId = 0;
    std::vector<std::shared_ptr<const IRecipe>> _craftRecipes;
    std::vector<std::shared_ptr<const FurnaceRecipes>> _furnaceRecipes;
    std::vector<std::shared_ptr<const PotionRecipes>> _potionRecipes;
    std::vector<CampfireRecipe> _campfireRecipes;
    std::vector<ItemSet::Template> _potionIngredients, _potions;
};

// The recipe books, in the order in which they give out ids.
void AddCraftingRecipes(CraftManager& manager);
void AddEquipmentRecipes(CraftManager& manager);
void AddFurnaceAndCampfireRecipes(CraftManager& manager);
void AddPotionRecipes(CraftManager& manager);

}  // namespace Vantor::Cubora
