/*
 * Answers web API calls with fixed outcomes and sends no request itself. Methods that take a
 * failure callback report to Pending, then hand that callback to Engine::RunOnMain instead of
 * invoking it directly. Those returning an IRESTApiRequest give back null, so the callback is how
 * their caller learns the outcome.
 */
#include "network/webapi/RestApiClient.h"

#include "engine/core/Engine.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

// The function-local static is built on first use, once even under concurrent first calls, and
// lives until program exit.
RestApiClient& RestApiClient::Instance() {
    static RestApiClient instance;
    return instance;
}
void RestApiClient::Init(std::shared_ptr<EngineHttpClient>, const std::string&, CloneId, Provider, const std::string&,
                         const std::string&, const std::string&) {
    Pending("RestApiClient::Init");
}
// The callback is optional. The test matters because invoking an empty std::function throws
// std::bad_function_call.
void RestApiClient::WorldLiked(const std::string&, std::function<void()> onComplete) {
    Pending("RestApiClient::WorldLiked");
    if (onComplete) Engine::RunOnMain(std::move(onComplete));
}
// Failure arrives as the code -1. The lambda copies onFail, so the callback stays valid after this
// function's parameter is gone.
void RestApiClient::RequestAllBlueprintsIds(std::function<void(const std::vector<int64_t>&)>,
                                            std::function<void(int)> onFail, bool) {
    Pending("RestApiClient::RequestAllBlueprintsIds");
    if (onFail) Engine::RunOnMain([onFail] { onFail(-1); });
}
// The failure callback takes a code and a message; the lambda passes -1 and an empty message.
void RestApiClient::StoreBlueprints(const std::vector<int64_t>&, std::function<void()>,
                                    std::function<void(int, const std::string&)> onFail) {
    Pending("RestApiClient::StoreBlueprints");
    if (onFail) Engine::RunOnMain([onFail] { onFail(-1, ""); });
}
// Failure carries HttpErrorCode, as in the coins, daily reward and online requests below. Callers
// must not dereference the returned pointer.
std::shared_ptr<IRESTApiRequest> RestApiClient::RequestNews(int, WebAnswer<NewsViewModel>, WebFailure onFail, bool) {
    Pending("RestApiClient::RequestNews");
    if (onFail) Engine::RunOnMain([onFail] { onFail(HttpErrorCode); });
    return nullptr;
}
std::shared_ptr<IRESTApiRequest> RestApiClient::RequestCoins(WebAnswer<CoinsViewModel>, WebFailure onFail) {
    Pending("RestApiClient::RequestCoins");
    if (onFail) Engine::RunOnMain([onFail] { onFail(HttpErrorCode); });
    return nullptr;
}
std::shared_ptr<IRESTApiRequest> RestApiClient::RequestDailyReward(WebAnswer<DailyRewardViewModel>, WebFailure onFail) {
    Pending("RestApiClient::RequestDailyReward");
    if (onFail) Engine::RunOnMain([onFail] { onFail(HttpErrorCode); });
    return nullptr;
}
std::shared_ptr<IRESTApiRequest> RestApiClient::RequestMultiplayerOnline(WebAnswer<MultiplayerOnlineViewModel>,
                                                                         WebFailure onFail) {
    Pending("RestApiClient::RequestMultiplayerOnline");
    if (onFail) Engine::RunOnMain([onFail] { onFail(HttpErrorCode); });
    return nullptr;
}

// Failure is reported as -1, as in RequestAllBlueprintsIds, rather than through HttpErrorCode as
// in RequestNews.
std::shared_ptr<IRESTApiRequest> RestApiClient::RequestSocialInfo(std::function<void(int, const SocialViewModel&)>,
                                                                  std::function<void(int)> onFail, bool) {
    Pending("RestApiClient::RequestSocialInfo");
    if (onFail) Engine::RunOnMain([onFail] { onFail(-1); });
    return nullptr;
}

float RestApiClient::RequestTimeout() const {
    Pending("RestApiClient::RequestTimeout");
    return 0;
}

void RestApiClient::ProcessRequest(std::shared_ptr<IRESTApiRequest>) {
    Pending("RestApiClient::ProcessRequest");
}

void RestApiClient::WorldDownloaded(const std::string&, std::function<void()>) {
    Pending("RestApiClient::WorldDownloaded");
}

}  // namespace Vantor::Cubora
