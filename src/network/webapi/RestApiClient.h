#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/MenuViewModels.h"

#include "engine/core/Event.h"
#include "shared/types/CloneId.h"
#include "shared/types/Provider.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class EngineHttpClient;
class IRESTApiRequest;
struct SocialViewModel;

// Talks to the web API. Main thread; answers come in a later frame.
class RestApiClient {
public:
    Engine::Event<const std::string&, const std::string&, const std::string&, const std::string&>
        Registered;                              // login, password, user name, role
    Engine::Event<const std::string&> LoggedIn;  // role
    Engine::Event<> RegistrationFailed;
    Engine::Event<> LoginFailed;

    static RestApiClient& Instance();

    void Init(std::shared_ptr<EngineHttpClient> httpClient, const std::string& host, CloneId clone, Provider provider,
              const std::string& protocolVersion, const std::string& login, const std::string& password);
    void WorldLiked(const std::string& uniqueId, std::function<void()> onComplete);
    void WorldDownloaded(const std::string& uniqueId, std::function<void()> onComplete);
    // A failure brings an error code.
    void RequestAllBlueprintsIds(std::function<void(const std::vector<int64_t>&)> onComplete,
                                 std::function<void(int)> onFail, bool updateCache);
    // Records the player's own blueprints; a failure names the reasons too.
    void StoreBlueprints(const std::vector<int64_t>& ids, std::function<void()> onComplete,
                         std::function<void(int, const std::string&)> onFail);
    std::shared_ptr<IRESTApiRequest> RequestSocialInfo(std::function<void(int, const SocialViewModel&)> onComplete,
                                                       std::function<void(int)> onFail, bool updateCache);

    float RequestTimeout() const;
    void ProcessRequest(std::shared_ptr<IRESTApiRequest> request);

    // In place of a status: no server answered, or the request was cancelled.
    static constexpr int HttpErrorCode = -1, AbortedErrorCode = 777;
    std::shared_ptr<IRESTApiRequest> RequestNews(int newsId, WebAnswer<NewsViewModel> onComplete, WebFailure onFail,
                                                 bool updateCache);
    std::shared_ptr<IRESTApiRequest> RequestCoins(WebAnswer<CoinsViewModel> onComplete, WebFailure onFail);
    std::shared_ptr<IRESTApiRequest> RequestDailyReward(WebAnswer<DailyRewardViewModel> onComplete, WebFailure onFail);
    std::shared_ptr<IRESTApiRequest> RequestMultiplayerOnline(WebAnswer<MultiplayerOnlineViewModel> onComplete,
                                                              WebFailure onFail);
};

}  // namespace Vantor::Cubora
