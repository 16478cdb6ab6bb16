#pragma once

#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

// Replaces the values of a stored player that no game can have written: what is no number or out of range, and places
// outside the world, which become the respawn position or `worldSpawn`. Returns whether there were any.
bool RepairPlayerRecord(Orbweave::PlayerData& record, Orbweave::Vector3i worldSpawn);

}  // namespace Vantor::Cubora
