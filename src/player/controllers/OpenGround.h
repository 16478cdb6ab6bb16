#pragma once
#include <optional>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;
class IWorld;

// Of the land in this column; none where something else is on top.
std::optional<int> BareGroundHeight(IWorld& world, Orbweave::Vector3i column);

// The cell for the feet of a player who begins near `around`: on dry land under the open sky, not on a tree or a roof,
// with room to walk and away from any abyss if there is such a place. None where the loaded land has nothing of the
// kind.
std::optional<Orbweave::Vector3i> FindOpenGround(IWorld& world, Orbweave::Vector3i around);

// The cell for feet that come down from here: on the next floor, or on open ground near by where only a liquid is
// below.
Orbweave::Vector3i FindGroundBelow(IServiceLocator& container, Orbweave::Vector3i feet);

}  // namespace Vantor::Cubora
