#pragma once

#include "world/processes/portals/PortalPatternSettings.h"

namespace Vantor::Cubora {

class IWorld;

// Looks through the chunk of `target` for ground or liquid that a frame of this size can stand on, from the level of
// its liquid outwards, and gives the pattern its corners there; at the target itself when there is none. Any thread.
void FindSpaceForPortal(PortalPatternSettings& pattern, PortalPatternSettings::Size size, Vector3i target,
                        IWorld& world);

}  // namespace Vantor::Cubora
