/*
 * Holds the recipes for crafting, smelting, campfires and brewing in separate lists and carries
 * out the crafting. The constructor lets each book fill the lists through the Add methods; lookups
 * afterwards scan them or, for crafting, use the id as the index. Craft checks the backpack, takes
 * the ingredients, gives the result and whatever is handed back, then reports through
 * RaiseOnCraftResult and to the quests. The lists only grow, since an id must go on pointing at
 * its place.
 */
#include "crafting/CraftManager.h"

#include <algorithm>

#include "crafting/RecipeBooks.h"
#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "quests/QuestsJournal.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

namespace {

constexpr int TippedArrows = 8;

// The list holds shared pointers, so the returned reference stays good when the vector grows and
// moves them.
template <class Recipe, class List, class... Arguments>
const Recipe& Append(List& list, Arguments&&... arguments) {
    auto recipe = std::make_shared<Recipe>(std::forward<Arguments>(arguments)...);
    list.push_back(recipe);
    return *recipe;
}

void AddOnce(ItemSet::Templates& items, const ItemSet::Template& item) {
    if (std::ranges::find(items, item) == items.end()) items.push_back(item);
}

// Into the backpack when all of it fits; else all of it is thrown.
void Give(IPlayerController& player, const SortedItem& given, IServiceLocator& container) {
    // A clone, since the backpack takes the item over and the recipe's template must stay as it
    // is.
    auto item = ItemSet::GetItemClone(given.ItemId, given.DecorId, given.StackCount, given.PotionLevel);
    Backpack& backpack = player.Backpack();
    if (Helper::CanSwapCount(Engine::Need(item.get()), backpack) < item->StackCount())
        return Helper::ThrowItem(player, *item, container, 0, false);
    backpack.AddItem(std::move(item));
}

}  // namespace

CraftManager& CraftManager::Instance() {
    // Built on the first call. A book must use the manager it is handed, for calling Instance()
    // while the constructor runs would enter the same initialisation again.
    static CraftManager manager;
    return manager;
}

CraftManager::CraftManager() {
    // Ids run on from book to book, so a crafting recipe added to an earlier book moves the ids of
    // those that later books add.
    CraftingRecipe::AddRecipe(*this);
    ToolsRecipe::AddRecipe(*this);
    WeaponRecipe::AddRecipe(*this);
    ArmorRecipe::AddRecipe(*this);
    FurnaceRecipesBook::AddRecipe(*this);
    PotionRecipesBook::AddRecipe(*this);
    CampfireRecipesBook::AddRecipes(*this);
}

const ShapedRecipes& CraftManager::AddRecipe(ItemSet::Template resultItem, std::string_view pattern,
                                             const std::vector<Key>& keys, bool considerDecor,
                                             ItemSet::Templates refuseItems) {
    if (!resultItem) DebugVantor::LogError("CraftManager.AddRecipe(): resultItem == null");
    ItemSet::Templates cells(pattern.size());
    for (const Key& key : keys) {
        ItemSet::Template ingredient = ItemSet::GetItem(key.Item, static_cast<uint8_t>(key.DecorId));
        for (size_t i = 0; i < pattern.size(); i++) {
            // The place in the pattern is the place in the grid: in "#x  " the key '#' fills cell
            // 0 and 'x' cell 1, while cells 2 and 3 stay null.
            if (pattern[i] == key.Name) cells[i] = ingredient;
        }
    }
    // NextId() is read before the list grows, so the id equals the index that GetRecipe uses.
    return Append<ShapedRecipes>(_craftRecipes, NextId(), std::move(cells), std::move(resultItem), considerDecor,
                                 std::move(refuseItems));
}

void CraftManager::AddTippedArrowRecipe(uint8_t potion, int potionLevel) {
    ItemSet::Template arrows = ItemSet::GetItemClone(ItemId::Arrow, potion, TippedArrows, potionLevel);
    if (!arrows) return;
    for (const auto& recipe : _craftRecipes) {
        if (recipe->GetOutputItem() && recipe->GetOutputItem()->IsSameItem(*arrows)) return;
    }
    ItemSet::Templates cells(TippedArrows + 1, ItemSet::GetItem(ItemId::Arrow, 0));
    // Index 9 / 2 = 4, the middle of the nine cells.
    cells[cells.size() / 2] = ItemSet::GetItem(ItemId::Potion, potion, potionLevel);
    Append<ShapedRecipes>(_craftRecipes, NextId(), std::move(cells), std::move(arrows), true);
}

std::shared_ptr<const IRecipe> CraftManager::GetRecipe(int recipeId) const {
    return recipeId >= 0 && recipeId < NextId() ? _craftRecipes[static_cast<size_t>(recipeId)] : nullptr;
}

bool CraftManager::Craft(IPlayerController& playerController, const IRecipe& recipe, IServiceLocator& container) {
    const Item& output = Engine::Need(recipe.GetOutputItem().get());
    const bool considerDecor = recipe.ConsiderDecor();
    const auto ingredients = Backpack::StackRecipeIngredients(recipe.GetInputItems(), considerDecor);
    Backpack& backpack = playerController.Backpack();
    // All is checked before anything is removed, as nothing below puts ingredients back.
    if (!backpack.ContainsAllRecipeIngredients(ingredients, considerDecor)) {
        RaiseOnCraftResult(recipe.Id(), false);
        return false;
    }
    for (const SortedItem& group : ingredients)
        backpack.RemoveItem(group.ItemId, group.DecorId, group.StackCount, considerDecor);
    // Given only after the removal, so the room that the ingredients leave can take the result.
    Give(playerController, {output.StackCount(), output.ItemId, output.DecorId, output.ItemProperties.Potion.Lvl},
         container);
    for (const SortedItem& group : Backpack::StackRecipeIngredients(recipe.GetRefuseItems(), considerDecor))
        Give(playerController, group, container);
    RaiseOnCraftResult(recipe.Id(), true);
    playerController.QuestsJournal().ProcessCraft(output, output.StackCount());
    return true;
}

void CraftManager::RaiseOnCraftResult(int recipeId, bool success) {
    OnCraft.Raise(recipeId, success);
    if (!success) return;
    // Only the id came in, so a success must carry one that GetRecipe knows.
    const Item& output = Engine::Need(Engine::Need(GetRecipe(recipeId).get()).GetOutputItem().get());
    GameAnalyticsController::Instance().SendItemIsCrafted(output.ItemId, output.DecorId);
}

const FurnaceRecipes& CraftManager::AddFurnaceRecipe(ItemSet::Template recipeItem, ItemSet::Template outputItem) {
    return Append<FurnaceRecipes>(_furnaceRecipes, std::move(recipeItem), std::move(outputItem));
}

ItemSet::Template CraftManager::GetCookedItem(const Item& inputItem) const {
    for (const auto& recipe : _furnaceRecipes) {
        // Compares the kind alone, so the earliest entry wins: with Sand 0 entered before Sand 1,
        // either variant is answered by the entry for Sand 0.
        if (recipe->GetInputItems()[0]->ItemId == inputItem.ItemId) return recipe->GetOutputItem();
    }
    return nullptr;
}

CampfireRecipe CraftManager::AddCampfireRecipe(ItemId input, ItemId output) {
    // Handed back as a copy, since a reference into the vector would not survive its growth.
    return _campfireRecipes.emplace_back(input, output);
}

const CampfireRecipe* CraftManager::FindCampfireRecipe(ItemId input) const {
    auto found = std::ranges::find(_campfireRecipes, input, &CampfireRecipe::Input);
    return found == _campfireRecipes.end() ? nullptr : &*found;
}

std::shared_ptr<Item> CraftManager::GetCampfireProduct(ItemId input) const {
    const CampfireRecipe* recipe = FindCampfireRecipe(input);
    return recipe ? ItemSet::GetItemClone(recipe->Output, 0) : nullptr;
}

const PotionRecipes& CraftManager::AddPotionRecipe(ItemSet::Template potionItem, ItemSet::Template ingredient,
                                                   ItemSet::Template outputItem) {
    // Both go into the lists first, because the last line moves them away.
    AddOnce(_potionIngredients, ingredient);
    AddOnce(_potions, potionItem);
    return Append<PotionRecipes>(_potionRecipes, std::move(potionItem), std::move(ingredient), std::move(outputItem));
}

}  // namespace Vantor::Cubora
