#pragma once

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class IServiceLocator;
class Item;

namespace FarmHelper {

bool IsBoneMeal(const Item& item);

// Lets the block grow when the player holds bone meal; true when it took effect.
bool TryUseBoneMeal(IPlayerController* playerController, Vector3i blockWorldPos, IServiceLocator& container);
// The same from a dispenser.
bool ApplyBoneMeal(Vector3i blockWorldPos, IServiceLocator& container);

}  // namespace FarmHelper

}  // namespace Vantor::Cubora
