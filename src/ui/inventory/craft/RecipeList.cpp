/*
 * Builds the list of recipes that the crafting page offers. Each recipe passes through the grid
 * size, the ingredients at hand, a check for outputs already listed and the search words. The
 * survivors are split by whether the backpack holds any of their ingredients, then ordered and
 * joined.
 */
#include "ui/inventory/craft/RecipeList.h"

#include <fmt/format.h>
#include <algorithm>
#include <unordered_map>

#include "crafting/CraftManager.h"
#include "engine/text/Language.h"
#include "frame/DebugVantor.h"
#include "items/RichItemId.h"
#include "player/Backpack.h"

namespace Vantor::Cubora {

namespace {

bool FitsGrid(const IRecipe& recipe, int gridSize) {
    const int size = recipe.GetRecipeSize();
    // A grid of 4 takes only recipes of 4, one of 9 takes both. Other sizes are logged and left
    // out.
    if (size == 4 || size == 9) return size <= gridSize;
    DebugVantor::LogError(
        fmt::format("It is not allowed to have recipe size other from 4 or 9. Recipe {0} has size {1}. ",
                    recipe.GetOutputItem()->GetDescription(), size));
    return false;
}

}  // namespace

std::vector<RecipeOutputInfo> GetRecipeOutputInfos(const Backpack& backpack, const RecipeQuery& query) {
    const std::string words = Engine::SearchKey(query.SearchWord);
    std::vector<RecipeOutputInfo> touched, others;
    std::unordered_map<RichItemId, std::vector<const Item*>> listedOutputs;
    for (const auto& recipe : CraftManager::Instance().GetCraftRecipes()) {
        if (!FitsGrid(*recipe, query.GridSize)) continue;
        const auto totals = Backpack::StackRecipeIngredients(recipe->GetInputItems(), recipe->ConsiderDecor());
        const bool isTouched = backpack.IsAnyRecipeIngredientAvailable(totals, recipe->ConsiderDecor());
        if (!isTouched && !query.ShowAll) continue;

        const Item& output = *recipe->GetOutputItem();
        std::vector<const Item*>& listed = listedOutputs[{output.ItemId, output.DecorId}];
        // The first recipe for an output wins. One dropped above for want of ingredients was never
        // entered, so it doesn't block a later one.
        if (std::ranges::any_of(listed, [&](const Item* other) { return other->IsSameItem(output); })) continue;
        if (!words.empty() && !Engine::HasWords(Engine::SearchKey(output.GetDescription()), words)) continue;
        listed.push_back(&output);
        (isTouched ? touched : others).push_back({recipe, backpack.GetRecipeAvailableOutput(*recipe, totals)});
    }
    // Later recipes come first. Available counts of 0, 2, 0, 1 for A, B, C, D turn into D, C, B,
    // A, and the stable partition then gives D, B, C, A.
    std::ranges::reverse(touched);
    if (!query.ShowAll)
        std::ranges::stable_partition(touched, [](const auto& info) { return info.AvailableCount > 0; });
    touched.insert(touched.end(), others.begin(), others.end());
    return touched;
}

}  // namespace Vantor::Cubora
