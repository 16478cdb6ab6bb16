/*
 * Hands out the shared controller, builds it from a set of counters and a dispatcher, and passes
 * start-up, readiness and free-form events straight on to that dispatcher, keeping no state of its
 * own about them.
 */
#include "services/FirebaseAnalyticsController.h"

#include "services/OncePerRun.h"
#include "services/analytics/AnalyticsCounters.h"
#include "services/analytics/AnalyticsDispatcher.h"

// The events that aren't rows of the header stand in analytics/MenuEvents.cpp, PlayEvents.cpp and BuildingEvents.cpp.
namespace Vantor::Cubora {

FirebaseAnalyticsController& FirebaseAnalyticsController::Instance() {
    return OncePerRun::Get<FirebaseAnalyticsController>();
}

FirebaseAnalyticsController::FirebaseAnalyticsController()
    : _counters(std::make_unique<AnalyticsCounters>()),
      _dispatcher(std::make_unique<AnalyticsDispatcher>(*_counters)) {}

// Defaulted here and not in the header, because both owned types must be complete where they are
// deleted.
FirebaseAnalyticsController::~FirebaseAnalyticsController() = default;

void FirebaseAnalyticsController::Init() {
    _dispatcher->Init();
}

bool FirebaseAnalyticsController::Inited() const {
    return _dispatcher->Inited();
}

void FirebaseAnalyticsController::SendEvent(Text name, AnalyticsParameters parameters) {
    _dispatcher->Send(std::move(name), std::move(parameters));
}

}  // namespace Vantor::Cubora
