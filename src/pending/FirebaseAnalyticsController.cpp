#include "services/FirebaseAnalyticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

FirebaseAnalyticsController& FirebaseAnalyticsController::Instance() {
    static FirebaseAnalyticsController instance;
    return instance;
}
void FirebaseAnalyticsController::SetWorldLoadedStartTime() {
    Pending("FirebaseAnalyticsController::SetWorldLoadedStartTime");
}
void FirebaseAnalyticsController::SendWorldLoaded(int, const std::string&) {
    Pending("FirebaseAnalyticsController::SendWorldLoaded");
}

}  // namespace Vantor::Cubora
