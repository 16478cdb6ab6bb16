#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "crafting/Recipes.h"
#include "engine/core/Event.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;

// All recipes. They are entered once and then only read; crafting is for the main thread.
class CraftManager {
public:
    template <class Recipe>
    using List = std::vector<std::shared_ptr<const Recipe>>;

    // An ingredient: the key character of a pattern, and what lies in its cells.
    struct Key {
        char Name;
        ItemId Item;
        int DecorId = 0;
    };

    // The game's.
    static CraftManager& Instance();
    // With the recipes of all books.
    CraftManager();

    // The recipe's id, and whether it worked.
    Engine::Event<int, bool> OnCraft;

    // --- Crafting. Recipes in the order of their ids, from 0.
    const List<IRecipe>& GetCraftRecipes() const { return _craftRecipes; }
    // Null for an id that none has.
    std::shared_ptr<const IRecipe> GetRecipe(int recipeId) const;
    // Takes the ingredients out of the player's backpack and gives the result; what doesn't fit is thrown before the
    // player. False, with nothing changed, when something is missing.
    bool Craft(IPlayerController& playerController, const IRecipe& recipe, IServiceLocator& container);
    void RaiseOnCraftResult(int recipeId, bool success);
    // The rows of the pattern follow each other without a break: "## ## ## ". What is no key is an empty cell.
    const ShapedRecipes& AddRecipe(ItemSet::Template resultItem, std::string_view pattern, const std::vector<Key>& keys,
                                   bool considerDecor, ItemSet::Templates refuseItems = {});
    // Eight arrows and a potion; does nothing when there is such a recipe.
    void AddTippedArrowRecipe(uint8_t potion, int potionLevel);  // spare

    // --- Smelting and cooking. Only the kind of item decides, not its variant; null for what no recipe takes.
    const List<IRecipe>& GetFurnaceRecipes() const { return _furnaceRecipes; }
    bool IsFurnaceIngredient(const Item& item) const { return GetCookedItem(item) != nullptr; }
    ItemSet::Template GetCookedItem(const Item& inputItem) const;
    const FurnaceRecipes& AddFurnaceRecipe(ItemSet::Template recipeItem, ItemSet::Template outputItem);

    const std::vector<CampfireRecipe>& GetCampfireRecipes() const { return _campfireRecipes; }
    bool CanCookOnCampfire(ItemId input) const { return FindCampfireRecipe(input) != nullptr; }
    std::shared_ptr<Item> GetCampfireProduct(ItemId input) const;
    CampfireRecipe AddCampfireRecipe(ItemId input, ItemId output);

    // --- Brewing
    const List<PotionRecipes>& GetPotionRecipes() const { return _potionRecipes; }
    // What some recipe takes, each once.
    const ItemSet::Templates& PotionIngridients() const { return _potionIngredients; }
    const ItemSet::Templates& Potions() const { return _potions; }
    const PotionRecipes& AddPotionRecipe(ItemSet::Template potionItem, ItemSet::Template ingredient,
                                         ItemSet::Template outputItem);

private:
    int NextId() const { return static_cast<int>(_craftRecipes.size()); }
    const CampfireRecipe* FindCampfireRecipe(ItemId input) const;

    List<IRecipe> _craftRecipes, _furnaceRecipes;
    List<PotionRecipes> _potionRecipes;
    std::vector<CampfireRecipe> _campfireRecipes;
    ItemSet::Templates _potionIngredients, _potions;
};

}  // namespace Vantor::Cubora
