/*
 * Reports itself as not ready on each query and names OnError calls to Pending without reading the
 * log type or either string.
 */
#include "services/ErrorAnalyticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool ErrorAnalyticsController::IsReady() {
    Pending("ErrorAnalyticsController::IsReady");
    return {};
}
void ErrorAnalyticsController::OnError(Engine::LogType, const std::string&, const std::string&) {
    Pending("ErrorAnalyticsController::OnError");
}

}  // namespace Vantor::Cubora
