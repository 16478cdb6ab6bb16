#pragma once
#include "shared/types/MultiplayerType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Each works on the world that is being played, and needs all of it loaded.
namespace Maps {

// Turns the bare platforms of a new map into islands. Eggs and beds are pieces of furniture of the world.
void PaintIslands(MultiplayerType type);
void KeepTeamTreasures(MultiplayerType type);

// Builds an arena around the spawn point of a flat world, and names its places in the record.
void PaintArena();

}  // namespace Maps

}  // namespace Vantor::Cubora
