#pragma once
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Pigs for the first hunt in a new world, on grass to which whoever begins at `start` can walk. Main thread.
void SpawnFirstHerd(IServiceLocator& container, Orbweave::Vector3i start);

}  // namespace Vantor::Cubora
