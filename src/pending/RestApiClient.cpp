#include "network/webapi/RestApiClient.h"

#include "engine/core/Engine.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

RestApiClient& RestApiClient::Instance() {
    Pending("RestApiClient::Instance");
    static RestApiClient instance;
    return instance;
}
void RestApiClient::Init(std::shared_ptr<EngineHttpClient>, const std::string&, CloneId, Provider, const std::string&, const std::string&, const std::string&) { Pending("RestApiClient::Init"); }
void RestApiClient::WorldLiked(const std::string&, std::function<void()>) {
    Pending("RestApiClient::WorldLiked");
    if (onComplete) Engine::RunOnMain(std::move(onComplete));
}

}  // namespace Vantor::Cubora
