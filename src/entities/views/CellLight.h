#pragma once

#include <cstdint>

namespace Vantor::Cubora {

class IServiceLocator;
class VoxelPtr;

// How bright a model in the cell is drawn at this time of the day. Only for a cell with a value.
uint8_t VisualLightOf(const VoxelPtr& cell, const IServiceLocator& container);

}  // namespace Vantor::Cubora
