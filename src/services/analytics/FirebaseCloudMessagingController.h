#pragma once
#include <utility>

#include "services/OncePerRun.h"
#include "services/outside/AnalyticsServices.h"

namespace Vantor::Cubora {

// The platform shows push messages only to a game that listens. The game itself keeps no token and acts on no message.
class FirebaseCloudMessagingController : public Engine::Subscriber {
public:
    static FirebaseCloudMessagingController& Instance() { return OncePerRun::Get<FirebaseCloudMessagingController>(); }

    void Init() {
        if (std::exchange(_initialized, true)) return;
        MobileAnalyticsService::Get().TokenReceived.Add(this, [](const std::string&) {});
        MobileAnalyticsService::Get().MessageReceived.Add(this, [](const std::string&) {});
    }

private:
    bool _initialized = false;
};

}  // namespace Vantor::Cubora
