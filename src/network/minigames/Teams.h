#pragma once
#include <string>

#include "engine/maths/Maths.h"
#include "shared/types/ColorId.h"
#include "shared/types/Direction.h"
#include "shared/types/Team.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace Utils {

Engine::Color ToColor(Team team);  // spare
ColorId ToDecorColor(Team team);
// The way from an egg to its team: one of the four level ones.
Direction ToFourDirections(Vector3i way);
std::string ToColorText(const std::string& nickName, Team team);
// In the chosen language.
std::string ToTeamName(Team team);
inline std::string ToEggColor(Team team) {  // spare
    return ToTeamName(team);
}

}  // namespace Utils

}  // namespace Vantor::Cubora
