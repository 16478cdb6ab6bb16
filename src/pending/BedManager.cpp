#include "tileentities/BedManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool BedManager::RegisterEntity(Vector3i, const std::string&) {
    Pending("BedManager::RegisterEntity");
    return false;
}
SleepingFail BedManager::TryToLieOnBed(IPlayerController&, Vector3i) {
    Pending("BedManager::TryToLieOnBed");
    return {};
}

}  // namespace Vantor::Cubora
