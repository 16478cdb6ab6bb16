/*
 * Creates no bed and destroys none; an attempt to lie down leaves the player untouched and returns
 * a value-initialised SleepingFail.
 */
#include "tileentities/BedManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Bed> BedManager::Create(const NewEntity&) {
    Pending("BedManager::Create");
    return {};
}

void BedManager::DestroyBed(Vector3iD) {
    Pending("BedManager::DestroyBed");
}

SleepingFail BedManager::TryToLieOnBed(IPlayerController&, Vector3i) {
    Pending("BedManager::TryToLieOnBed");
    return {};
}

}  // namespace Vantor::Cubora
