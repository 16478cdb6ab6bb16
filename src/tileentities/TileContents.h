#pragma once
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;
class ITileEntity;

namespace TileContents {

// Copies of all that it holds fall out at that cell. For a tile entity that ends with this, so it isn't emptied.
void Spill(const ITileEntity* entity, Orbweave::Vector3i cell, IServiceLocator& container);

}  // namespace TileContents

}  // namespace Vantor::Cubora
