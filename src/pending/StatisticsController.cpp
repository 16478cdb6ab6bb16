/*
 * Gives access to statistics through one static StatisticsControllerStab, returned by its
 * interface type.
 */
#include "services/StatisticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

IStatisticsController& StatisticsController::Instance() {
    Pending("StatisticsController::Instance");
    static StatisticsControllerStab none;
    return none;
}

}  // namespace Vantor::Cubora
