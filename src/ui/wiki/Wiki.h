#pragma once
#include <string>

#include "crafting/Recipes.h"
#include "ui/wiki/WikiPanelOptions.h"

// What the item wiki knows, apart from how its panels show it.
namespace Vantor::Cubora::Wiki {

constexpr int CategoryCount = 7;

// Both throw for a value that is no category.
std::string GetCategoryName(GameWikiItemsCategory category);
ItemSet::Templates CategoryToItems(GameWikiItemsCategory category);
// Those whose name contains the text, whatever the case and the blanks around it.
ItemSet::Templates Search(ItemSet::Templates items, const std::string& text);

std::string DescriptionOf(const Item& item);
// The crafting recipes that make it, in their order.
std::vector<std::shared_ptr<const IRecipe>> RecipesOf(const Item& item);

struct Property {
    std::string Title, Value;
};
// The table on the item's page.
std::vector<Property> PropertiesOf(const Item& item);

}  // namespace Vantor::Cubora::Wiki
