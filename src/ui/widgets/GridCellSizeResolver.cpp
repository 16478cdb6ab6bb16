/*
 * Picks a grid's cell size by the screen's aspect ratio, either from a table that the caller
 * passes or from the fixed one for banners. When no entry fits, the grid keeps the size it has.
 */
#include "ui/widgets/GridCellSizeResolver.h"

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

Engine::Vector2 GridCellSizeResolver::AdjustGridSize(
    Engine::GridLayout& grid, const std::map<AspectRatioHelper::AspectRatio, Engine::Vector2>& ratioCellSizes) {
    using AspectRatioHelper::AspectRatio;
    constexpr size_t AllAspectRatiosCount = 7;
    // A short table is logged but not refused: the lookup below still succeeds if the present
    // ratio is among its entries.
    if (ratioCellSizes.size() < AllAspectRatiosCount) DebugVantor::LogError("Not all Aspect Ratios are handled!");

    const AspectRatio screen = AspectRatioHelper::GetAspectRatio();
    const std::string& name = grid.GetObject().Name();
    if (screen == AspectRatio::Undefined) {
        DebugVantor::LogWarning("Undefined aspect ratio. Grid " + name + " cell size will be not adjusted. ");
    } else if (auto size = ratioCellSizes.find(screen); size != ratioCellSizes.end()) {
        grid.SetCellSize(size->second);
    } else {
        DebugVantor::LogWarning("No aspect ratio selected for grid " + name + ". Grid cell size will be not adjusted.");
    }
    // Read back from the grid, so the caller gets the size in force even when nothing was
    // adjusted.
    return grid.CellSize();
}

void GridCellSizeResolver::AdjustForBanners(Engine::GridLayout& grid) {
    using enum AspectRatioHelper::AspectRatio;
    static constexpr std::pair<AspectRatioHelper::AspectRatio, Engine::Vector2> CellSizes[] = {
        {AspectRatio_4_3, {650, 450}},  {AspectRatio_16_9, {775, 550}}, {AspectRatio_16_10, {750, 500}},
        {AspectRatio_3_2, {700, 475}},  {AspectRatio_18_9, {835, 500}}, {AspectRatio_5_3, {750, 500}},
        {AspectRatio_19_9, {835, 500}},
    };
    // A ratio that isn't listed leaves the grid alone, without a message. On a 16:9 screen the
    // cells become 775 by 550.
    for (const auto& [ratio, size] : CellSizes)
        if (ratio == AspectRatioHelper::GetAspectRatio()) grid.SetCellSize(size);
}

}  // namespace Vantor::Cubora
