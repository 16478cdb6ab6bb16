/*
 * Accepts a tutorial step event, calls Pending and sends nothing itself.
 */
#include "services/TutorialAnalytics.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void TutorialAnalytics::SendStep(const std::string&, int, bool) {
    Pending("TutorialAnalytics::SendStep");
}

}  // namespace Vantor::Cubora
