/*
 * Playing a redstone mechanism sound only leaves a log note; no sound starts.
 */
#include "environment/ISoundManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ISoundManager::PlayRedstoneMechanismSound(ItemId, Engine::Vector3, bool) {
    Pending("ISoundManager::PlayRedstoneMechanismSound");
}

}  // namespace Vantor::Cubora
