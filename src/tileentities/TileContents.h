#pragma once
#include <memory>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;
class ITileEntity;

namespace TileContents {

// Copies of all that it holds fall out at that cell. It isn't emptied, as most tile entities end with this.
void Spill(const std::shared_ptr<ITileEntity>& entity, Orbweave::Vector3i cell, IServiceLocator& container,
           bool stays = false);

// Whether a notice of changed blocks tells only of contents, with the cells as they were. Hoppers send them by the
// hundred, and most listeners have nothing to do then.
bool AreAllThatChanged(const std::vector<Orbweave::BlockData>& before, const std::vector<Orbweave::BlockData>& now);

}  // namespace TileContents

}  // namespace Vantor::Cubora
