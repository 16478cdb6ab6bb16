#pragma once

#include <memory>
#include <string>
#include <vector>

#include "crafting/Recipes.h"

namespace Vantor::Cubora {

class Backpack;

struct RecipeOutputInfo {
    std::shared_ptr<const IRecipe> Recipe;
    // How many items the backpack's contents would make.
    int AvailableCount = 0;
};

struct RecipeQuery {
    // Of the grid; larger recipes are left out.
    int GridSize = 0;
    // Also those of which the backpack holds no ingredient.
    bool ShowAll = false;
    // Part of the output's name, in any case.
    std::string SearchWord;
};

// The recipes that the crafting page offers, one for each output. Those with an ingredient at hand come first, and
// without ShowAll those that can be made lead.
std::vector<RecipeOutputInfo> GetRecipeOutputInfos(const Backpack& backpack, const RecipeQuery& query);

}  // namespace Vantor::Cubora
