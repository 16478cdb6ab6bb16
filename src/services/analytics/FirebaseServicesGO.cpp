/*
 * Waits for the platform's dependency check and then starts the Firebase controllers one after
 * another. StartPlatform is a routine: it looks once a frame for the answer that the callback puts
 * into _missingDependencies, and ends early on an error or when the program quits.
 */
#include "services/analytics/FirebaseServicesGO.h"

#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "frame/DebugVantor.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/analytics/FirebaseCloudMessagingController.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "services/analytics/FirebaseExperimentsController.h"
#include "services/outside/AnalyticsServices.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FirebaseServicesGO);

void FirebaseServicesGO::OnStart() {
    GetObject().KeepAcrossScenes();
    StartRoutine(StartPlatform());
}

Engine::Routine FirebaseServicesGO::StartPlatform() {
    co_yield Engine::RealSeconds{1};
    // The answer may come after this component is gone, so the callback holds a Ref and tests it
    // before writing.
    MobileAnalyticsService::Get().CheckAndFixDependencies([self = Engine::Ref(this)](const std::string& missing) {
        if (self) self->_missingDependencies = missing;
    });
    while (!_missingDependencies) co_yield Engine::NextFrame;
    // An empty text means that nothing is missing, while an optional without a value means that
    // there is no answer yet.
    if (!_missingDependencies->empty()) {
        DebugVantor::LogError("Could not resolve all Firebase dependencies: " + *_missingDependencies);
        co_return;
    }
    co_yield Engine::RealSeconds{1};
    if (Engine::Quitting()) co_return;
    FirebaseAnalyticsController::Instance().Init();
    FirebaseExperimentsController::Instance().Init();
    FirebaseCloudMessagingController::Instance().Init();
    FirebaseDynamicLinksController::Instance().Init();
}

}  // namespace Vantor::Cubora
