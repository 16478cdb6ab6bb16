/*
 * Answers the panel's queries with constants: zero from StartedTimes, whatever was passed to
 * SetStartedTimes, and false from CanShow.
 */
#include "ui/menu/RateUsPanel.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

int RateUsPanel::StartedTimes() {
    Pending("RateUsPanel::StartedTimes");
    return 0;
}

void RateUsPanel::SetStartedTimes(int) {
    Pending("RateUsPanel::SetStartedTimes");
}

bool RateUsPanel::CanShow() {
    Pending("RateUsPanel::CanShow");
    return false;
}

}  // namespace Vantor::Cubora
