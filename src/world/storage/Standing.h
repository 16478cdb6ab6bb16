#pragma once
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class IServiceLocator;

// Where somebody can be put, in land that is loaded.
namespace Standing {

// Neither solid nor liquid.
bool IsOpen(IServiceLocator& container, Vector3i cell);
// From the feet to the head.
bool HasRoom(IServiceLocator& container, Vector3i feet);
// And there is ground.
bool IsPossible(IServiceLocator& container, Vector3i feet);
// Where somebody who falls from there comes to the ground, or to a liquid.
Vector3i Below(IServiceLocator& container, Vector3i feet);

}  // namespace Standing

}  // namespace Vantor::Cubora
