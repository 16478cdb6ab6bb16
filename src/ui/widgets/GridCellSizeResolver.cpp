#include "ui/widgets/GridCellSizeResolver.h"

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

Engine::Vector2 GridCellSizeResolver::AdjustGridSize(
    Engine::GridLayout& grid, const std::map<AspectRatioHelper::AspectRatio, Engine::Vector2>& ratioCellSizes) {
    using AspectRatioHelper::AspectRatio;
    constexpr size_t AllAspectRatiosCount = 7;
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
    return grid.CellSize();
}

}  // namespace Vantor::Cubora
