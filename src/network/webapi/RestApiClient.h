#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "shared/types/CloneId.h"
#include "shared/types/Provider.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class EngineHttpClient;

// Talks to the web API. Main thread.
class RestApiClient {
public:
    Engine::Event<const std::string&, const std::string&, const std::string&, const std::string&> Registered;  // login, password, user name, role
    Engine::Event<const std::string&> LoggedIn;  // role
    Engine::Event<> RegistrationFailed;
    Engine::Event<> LoginFailed;
    
    static RestApiClient& Instance();

    void Init(std::shared_ptr<EngineHttpClient> httpClient, const std::string& host, CloneId clone, Provider provider, const std::string& protocolVersion, const std::string& login, const std::string& password);
    // The completion gets the status code; a failure an error code.
    void WorldLiked(const std::string& uniqueId, std::function<void()> onComplete);
};

}  // namespace Vantor::Cubora
