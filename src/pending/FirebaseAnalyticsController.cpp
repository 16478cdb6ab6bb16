#include "services/FirebaseAnalyticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

FirebaseAnalyticsController& FirebaseAnalyticsController::Instance() {
    static FirebaseAnalyticsController instance;
    return instance;
}
void FirebaseAnalyticsController::SendLoadingStageLoading(LoadingType, LoadingStepName) {
    Pending("FirebaseAnalyticsController::SendLoadingStageLoading");
}
void FirebaseAnalyticsController::SendDeviceMemory(int) {
    Pending("FirebaseAnalyticsController::SendDeviceMemory");
}

}  // namespace Vantor::Cubora
