#pragma once
#include <map>

#include "engine/ui/Layout.h"
#include "ui/AspectRatioHelper.h"

namespace Vantor::Cubora {

namespace GridCellSizeResolver {

// Gives the grid the cell size for the screen's shape, and returns the size that it has then.
Engine::Vector2 AdjustGridSize(Engine::GridLayout& grid,
                               const std::map<AspectRatioHelper::AspectRatio, Engine::Vector2>& ratioCellSizes);

// The sizes that all grids of banners share.
void AdjustForBanners(Engine::GridLayout& grid);

}  // namespace GridCellSizeResolver

}  // namespace Vantor::Cubora
