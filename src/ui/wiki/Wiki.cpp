/*
 * Answers the wiki's questions from the item set, the block set and the crafting recipes. A table
 * of shelves ties each category to its title and to the function that gives its items, and both
 * names and lists are read from it. "All" has no shelf of its own and stands for the whole table.
 * Results are gathered anew on each call.
 */
#include "ui/wiki/Wiki.h"

#include <fmt/format.h>

#include "crafting/CraftManager.h"
#include "engine/text/Language.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora::Wiki {

namespace {

using Category = GameWikiItemsCategory;

struct Shelf {
    Category Of;
    UIElement Name;
    const ItemSet::Templates& (*Items)();
};

// In the order in which "All" lists them.
constexpr Shelf Shelves[] = {
    {Category::Food, UIElement::FoodItemsCategory, ItemSet::GetFoodItems},
    {Category::Equipment, UIElement::EquipmentItemsCategory, ItemSet::GetEquipmentItems},
    {Category::Decoration, UIElement::DecorationItemsCategory, ItemSet::GetDecorationItems},
    {Category::Blocks, UIElement::BlockItemsCategory, ItemSet::GetBlocksItems},
    {Category::Other, UIElement::OtherItemsCategory, ItemSet::GetOtherItems},
    {Category::Mechanisms, UIElement::MechanismItemsCategory, ItemSet::GetMechanismsItems},
};

bool IsLeftOut(const Item& item) {
    return item.ItemProperties.Potion.PotionType != PotionType::None || item.ItemId == ItemId::Enchanted_Book ||
           item.ItemId == ItemId::GiftBox || item.ItemId == ItemId::EventItem;
}

}  // namespace

std::string GetCategoryName(Category category) {
    if (category == Category::All) return Localized(UIElement::AllItemsCategory);
    for (const Shelf& shelf : Shelves) {
        if (shelf.Of == category) return Localized(shelf.Name);
    }
    throw std::runtime_error(fmt::format("No localization for category with name: {0}!", int(category)));
}

ItemSet::Templates CategoryToItems(Category category) {
    // Checked first, because an unknown value would match no shelf and come back as an empty list.
    // Valid values run from 0 to 6.
    if (int(category) < 0 || int(category) >= CategoryCount)
        throw std::runtime_error(fmt::format("No items for category with name: {0}!", int(category)));
    ItemSet::Templates items;
    for (const Shelf& shelf : Shelves) {
        // For "All" every shelf passes, so its list is the shelves joined in table order.
        if (category != shelf.Of && category != Category::All) continue;
        for (const auto& item : shelf.Items()) {
            // Null entries are dropped here, so callers may dereference what they get. The Food
            // shelf is exempt from IsLeftOut: a potion that stands there is listed, while one on
            // another shelf is not.
            if (item && (shelf.Of == Category::Food || !IsLeftOut(*item))) items.push_back(item);
        }
    }
    return items;
}

ItemSet::Templates Search(ItemSet::Templates items, const std::string& text) {
    // Both sides go through SearchKey, so that they are compared in the same form.
    const std::string wanted = Engine::SearchKey(text);
    std::erase_if(
        items, [&](const auto& item) { return !Engine::HasWords(Engine::SearchKey(item->GetDescription()), wanted); });
    return items;
}

std::string DescriptionOf(const Item& item) {
    const ILocalizationController& texts = *IServiceLocator::Current().LocalizationController();
    // Slopes share one text, so the block's type is asked before the item's own description is
    // looked up.
    if (BlockSet::GetBlock(item.ItemId, item.DecorId).BlockType() == BlockType::Slope)
        return texts.GetDescription(UIElement::SlopeDescription);
    return texts.GetExtendedDescription(item.ItemId, item.DecorId);
}

std::vector<std::shared_ptr<const IRecipe>> RecipesOf(const Item& item) {
    std::vector<std::shared_ptr<const IRecipe>> recipes;
    for (const auto& recipe : CraftManager::Instance().GetCraftRecipes()) {
        // Several recipes may make the same item; if none does, the result is empty.
        if (recipe->GetOutputItem()->IsSameItem(item)) recipes.push_back(recipe);
    }
    return recipes;
}

}  // namespace Vantor::Cubora::Wiki
