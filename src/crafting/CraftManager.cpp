#include "crafting/CraftManager.h"

#include "common/helpers/Helper.h"
#include "frame/DebugVantor.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

CraftManager& CraftManager::Instance() {
    static CraftManager manager;
    return manager;
}

CraftManager::CraftManager() {
    AddCraftingRecipes(*this);
    AddEquipmentRecipes(*this);
    AddFurnaceAndCampfireRecipes(*this);
    AddPotionRecipes(*this);
}

void CraftManager::AddRecipe(ItemSet::Template resultItem, const std::string& pattern, const std::vector<Key>& keys, bool considerDecor,
                             std::vector<ItemSet::Template> refuseItems) {
    if (!resultItem) DebugVantor::LogError("CraftManager.AddRecipe(): resultItem == null");
    std::vector<ItemSet::Template> cells(pattern.size());
    for (const Key& key : keys) {
        ItemSet::Template ingredient = ItemSet::GetItem(key.Item, static_cast<uint8_t>(key.DecorId));
        for (size_t i = 0; i < pattern.size(); i++) {
            if (pattern[i] == key.Name) cells[i] = ingredient;
        }
    }
    _craftRecipes.push_back(std::make_shared<ShapedRecipes>(_recipeId++, std::move(cells), std::move(resultItem), considerDecor, std::move(refuseItems)));
}

std::shared_ptr<const IRecipe> CraftManager::GetRecipe(int recipeId) const {
    bool known = recipeId >= 0 && recipeId < static_cast<int>(_craftRecipes.size());
    return known ? _craftRecipes[static_cast<size_t>(recipeId)] : nullptr;  // ids have no gaps
}

void CraftManager::GetResultItem(IPlayerController& playerController, ItemId itemId, uint8_t decorId, int count, int potionLevel,
                                 IServiceLocator& container) {
    auto item = ItemSet::GetItemClone(itemId, decorId, count, potionLevel);
    if (!item) return;
    Backpack& backpack = playerController.Backpack();
    if (Helper::CanSwapCount(*item, backpack) < item->StackCount()) {
        return Helper::ThrowItem(playerController, *item, container, 0, false);
    }
    backpack.AddItem(item, -1, true, true);
}

bool CraftManager::Craft(IPlayerController& playerController, const IRecipe& recipe, IServiceLocator& container) {
    Backpack& backpack = playerController.Backpack();
    std::vector<SortedItem> ingredients = Backpack::StackRecipeIngredients(recipe.GetInputItems(), recipe.ConsiderDecor());
    if (!backpack.ContainsAllRecipeIngredients(ingredients, recipe.ConsiderDecor())) {
        OnCraft.Raise(recipe.Id(), false);
        return false;
    }
    for (const SortedItem& group : ingredients) {
        backpack.RemoveItem(group.ItemId, group.DecorId, group.StackCount, recipe.ConsiderDecor());
    }
    ItemSet::Template output = recipe.GetOutputItem();
    GetResultItem(playerController, output->ItemId, output->DecorId, output->StackCount(), output->ItemProperties.Potion.Lvl, container);
    for (const SortedItem& group : Backpack::StackRecipeIngredients(recipe.GetRefuseItems(), recipe.ConsiderDecor())) {
        GetResultItem(playerController, group.ItemId, group.DecorId, group.StackCount, group.PotionLevel, container);
    }
    OnCraft.Raise(recipe.Id(), true);
    GameAnalyticsController::Instance().SendItemIsCrafted(output->ItemId, output->DecorId);
    playerController.OnItemCrafted(*output);
    return true;
}

ItemSet::Template CraftManager::GetCookedItem(const Item& inputItem) const {
    for (const auto& recipe : _furnaceRecipes) {
        if (recipe->GetInputItems()[0]->ItemId == inputItem.ItemId) return recipe->GetOutputItem();
    }
    return nullptr;
}

bool CraftManager::CanCookOnCampfire(ItemId input) const {
    return std::any_of(_campfireRecipes.begin(), _campfireRecipes.end(), [&](const CampfireRecipe& recipe) { return recipe.Input == input; });
}

std::shared_ptr<Item> CraftManager::GetCampfireProduct(ItemId input) const {
    for (const CampfireRecipe& recipe : _campfireRecipes) {
        if (recipe.Input == input) return ItemSet::GetItemClone(recipe.Output, 0);
    }
    return nullptr;
}

static void AddOnce(std::vector<ItemSet::Template>& items, const ItemSet::Template& item) {
    if (std::find(items.begin(), items.end(), item) == items.end()) items.push_back(item);
}

void CraftManager::AddPotionRecipe(ItemSet::Template potionItem, ItemSet::Template ingredient, ItemSet::Template outputItem) {
    AddOnce(_potionIngredients, ingredient);
    AddOnce(_potions, potionItem);
    _potionRecipes.push_back(std::make_shared<PotionRecipes>(std::move(potionItem), std::move(ingredient), std::move(outputItem)));
}

void CraftManager::AddTippedArrowRecipe(uint8_t potion, int potionLevel) {
    ItemSet::Template arrow = ItemSet::GetItemClone(ItemId::Arrow, potion, 8, potionLevel);
    if (!arrow) return;
    for (const auto& recipe : _craftRecipes) {
        if (recipe->GetOutputItem() && recipe->GetOutputItem()->IsSameItem(*arrow)) return;
    }
    std::vector<ItemSet::Template> cells(9, ItemSet::GetItem(ItemId::Arrow, 0));
    cells[4] = ItemSet::GetItem(ItemId::Potion, potion, potionLevel);
    _craftRecipes.push_back(std::make_shared<ShapedRecipes>(_recipeId++, std::move(cells), std::move(arrow), true, std::vector<ItemSet::Template>()));
}

}  // namespace Vantor::Cubora
