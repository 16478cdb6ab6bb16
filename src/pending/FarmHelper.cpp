/*
 * Both bone meal calls return false and leave the world alone; TryUseBoneMeal doesn't go through
 * ApplyBoneMeal.
 */
#include "world/processes/FarmHelper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool FarmHelper::ApplyBoneMeal(Vector3i, IServiceLocator&) {
    Pending("FarmHelper::ApplyBoneMeal");
    return false;
}

bool FarmHelper::TryUseBoneMeal(IPlayerController*, Vector3i, IServiceLocator&) {
    Pending("FarmHelper::TryUseBoneMeal");
    return false;
}

}  // namespace Vantor::Cubora
