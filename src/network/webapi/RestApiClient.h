#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "network/webapi/IHttpClient.h"
#include "network/webapi/records/AccountRecords.h"
#include "network/webapi/records/ContentRecords.h"
#include "network/webapi/records/SettingsRecords.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Talks to the web API, and signs the player in whenever that is needed; the first time it makes an account.
//
// Main thread. Exactly one of a request's callbacks comes, in a later frame; without a server that is the failure, with
// HttpErrorCode. Operations with `updateCache` keep their answer, and unless it is true give it again inside the call,
// with status 304. An answer's record lasts as long as the callback.
class RestApiClient {
public:
    // In place of a status: no answer came that could be read, or the request was cancelled.
    static constexpr int HttpErrorCode = IHttpClient::HttpErrorCode, AbortedErrorCode = IHttpClient::AbortedErrorCode;
    static constexpr const char* Version = "1.0";

    Engine::Event<const std::string&, const std::string&, const std::string&, const std::string&>
        Registered;                              // login, password, user name, role
    Engine::Event<const std::string&> LoggedIn;  // role
    Engine::Event<> RegistrationFailed;
    Engine::Event<> LoginFailed;

    static RestApiClient& Instance();

    // Token, waiting requests and caches stay as they are.
    void Init(std::shared_ptr<IHttpClient> httpClient, const std::string& host, CloneId clone, Provider provider,
              const std::string& protocolVersion, const std::string& login, const std::string& password);
    // Forgets all, once the engine has stopped.
    void Reset();
    bool HasHost() const { return !_host.empty(); }
    float RequestTimeout() const { return IHttpClient::RequestTimeout; }
    // All but the season's event and the blueprints' ids.
    void InvalidateCache();
    // Sends a clone.
    void ProcessRequest(ApiRequest request);
    // Asks the page that always answers, and ignores what it says.
    static void RequestGoogle();  // spare

    // --- The account
    ApiRequest Register(const RegisterEditModel& model, WebAnswer<RegisterViewModel> onComplete, WebRefusal onFail);
    ApiRequest Login(const LoginEditModel& model, WebAnswer<LoginViewModel> onComplete, WebRefusal onFail);
    ApiRequest UpdateAuthorization(UpdateAuthorizationEditModel model, WebAnswer<LoginViewModel> onComplete,
                                   WebFailure onFail);
    ApiRequest UpdatePlayerName(const UserNameEditModel& model, WebSuccess onComplete, WebFailure onFail);
    ApiRequest RequestNames(WebAnswer<NicknamesViewModel> onComplete, WebFailure onFail);  // spare

    // --- Coins, rewards and shops
    ApiRequest RequestCoins(WebAnswer<CoinsViewModel> onComplete, WebFailure onFail);
    ApiRequest RequestToAddCoins(const CoinsEditModel& model, WebAnswer<CoinsViewModel> onComplete, WebFailure onFail);
    ApiRequest RequestDailyReward(WebAnswer<DailyRewardViewModel> onComplete, WebFailure onFail);
    ApiRequest ClaimDailyReward(WebAnswer<CoinsViewModel> onComplete, WebFailure onFail);
    ApiRequest RequestCoinsForQuests(const QuestRewardsEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                                     WebFailure onFail);
    ApiRequest RequestShopItems(WebAnswer<ItemsShopViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest BuyItem(const ItemsShopBuyEditModel& model, WebAnswer<CoinsViewModel> onComplete, WebRefusal onFail);
    ApiRequest RequestSkins(WebAnswer<SkinsViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest BuySkin(const SkinsBuyEditModel& model, WebAnswer<CoinsViewModel> onComplete, WebRefusal onFail);

    // --- Settings and news
    ApiRequest RequestSocialInfo(WebAnswer<SocialViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest RequestRateUs(WebAnswer<RateUsViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest RequestAdvertising(WebAnswer<AdvertisingViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest RequestSeasonEvents(WebAnswer<SeasonEventsViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest RequestPromo(WebAnswer<PromoViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest RequestVersionState(WebAnswer<VersionStateViewModel> onComplete, WebFailure onFail,
                                   bool updateCache);  // spare
    // One answer is kept for all ids.
    ApiRequest RequestNews(int newsId, WebAnswer<NewsViewModel> onComplete, WebFailure onFail, bool updateCache);

    // --- Playing together
    ApiRequest RequestHost(const MultiplayerHostEditModel& model, WebAnswer<MultiplayerHostViewModel> onComplete,
                           WebFailure onFail);
    ApiRequest RequestMultiplayerVisibility(WebAnswer<MultiplayerVisibilityViewModel> onComplete, WebFailure onFail,
                                            bool updateCache);  // spare
    ApiRequest RequestMultiplayerOnline(WebAnswer<MultiplayerOnlineViewModel> onComplete, WebFailure onFail);

    // --- Shared worlds. Searches are never kept, nor the categories that change all the time.
    ApiRequest RequestWorlds(const SharedEditModel& page, WebAnswer<SharedWorldsViewModel> onComplete,
                             WebFailure onFail, bool updateCache);
    ApiRequest RequestBenchmark(WebAnswer<BenchmarkViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest WorldDownloaded(const std::string& worldId, WebSuccess onComplete);
    ApiRequest WorldLiked(const std::string& worldId, WebSuccess onComplete);
    ApiRequest UpdateWordIconDigest(const std::string& category, const std::string& worldId,
                                    const std::string& iconDigest);
    ApiRequest UploadSharedWorldInitialize(const UploadSharedWorldInitializeEditModel& model,
                                           WebAnswer<UploadSharedWorldInitializeViewModel> onComplete,
                                           WebFailure onFail);
    ApiRequest UploadSharedWorldComplete(const UploadSharedWorldCompleteEditModel& model, WebSuccess onComplete,
                                         WebFailure onFail);

    // --- Shared blueprints
    ApiRequest RequestBlueprints(const SharedEditModel& page, WebAnswer<SharedBlueprintsViewModel> onComplete,
                                 WebFailure onFail, bool updateCache);
    ApiRequest RequestBlueprintsCategories(WebAnswer<BlueprintCategoriesViewModel> onComplete, WebFailure onFail,
                                           bool updateCache);
    ApiRequest RequestAllBlueprintsIds(WebAnswer<AllBlueprintsIdsViewModel> onComplete, WebFailure onFail,
                                       bool updateCache);
    ApiRequest RequestCacheInfo(WebAnswer<CacheInfoViewModel> onComplete, WebFailure onFail, bool updateCache);
    ApiRequest BlueprintDownloaded(const std::string& blueprintId, WebSuccess onComplete);
    ApiRequest BlueprintLiked(const std::string& blueprintId, WebSuccess onComplete);  // spare
    ApiRequest BuyBlueprint(const BuyBlueprintsEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                            WebRefusal onFail);
    ApiRequest BuyInstantBuildBlueprint(WebAnswer<CoinsViewModel> onComplete, WebRefusal onFail);
    // Records those that the player owns already.
    ApiRequest StoreBlueprints(const BuyBlueprintsEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                               WebRefusal onFail);
    ApiRequest UnlockBlueprint(const std::string& category, WebAnswer<UnlockBlueprintViewModel> onComplete,
                               WebFailure onFail);

    // --- Moderation
    ApiRequest BanUser(const std::string& worldId, WebSuccess onComplete, WebFailure onFail);   // spare
    ApiRequest BanWorld(const std::string& worldId, WebSuccess onComplete, WebFailure onFail);  // spare
    ApiRequest RequestSharedWorldInfo(int64_t worldId, WebAnswer<SharedWorldModerationInfoViewModel> onComplete,
                                      WebFailure onFail);
    ApiRequest SharedWorldUpdateName(int64_t worldId, const std::string& name, WebAnswer<std::string> onComplete,
                                     WebFailure onFail);
    ApiRequest SharedWorldUpdateScreenshot(const UpdateSharedWorldScreenshotEditModel& model,
                                           WebAnswer<std::string> onComplete, WebFailure onFail);
    ApiRequest PublishSharedWorld(const PublishSharedWorldEditModel& model, WebAnswer<std::string> onComplete,
                                  WebFailure onFail);
    ApiRequest DisableSharedWorld(int64_t worldId, WebAnswer<std::string> onComplete, WebFailure onFail);
    ApiRequest ForceUpdateSharedWorlds(WebAnswer<std::string> onComplete, WebFailure onFail);

private:
    struct Caches;
    using Request = std::shared_ptr<RESTApiRequest>;
    using TextAnswer = WebAnswer<std::string>;

    RestApiClient();
    ~RestApiClient();

    Request Get(const std::string& path, TextAnswer onComplete, WebRefusal onFail);
    Request Post(const std::string& path, std::string body, TextAnswer onComplete, WebRefusal onFail);
    template <class T>
    ApiRequest GetCached(const std::string& path, std::shared_ptr<T>& slot, WebAnswer<T> onComplete, WebFailure onFail,
                         bool updateCache);
    void MarkBlueprintPurchased(const std::string& id);

    // With the current token, and not yet sent.
    Request Build(const std::string& method, const std::string& path, std::string body, TextAnswer onComplete,
                  WebRefusal onFail);
    Request SendWithAuthorization(Request request);
    void AwaitSignIn(const Request& request);
    void OnLoginRefused(int status, const ErrorViewModel& error);
    void StartRegistration();
    void TakeToken(const std::string& token);
    void ProcessAuthorizationQueue();
    void ProcessFailAuthorizationQueue(int status, const ErrorViewModel& error);

    std::shared_ptr<IHttpClient> _httpClient;
    std::string _host, _protocolVersion, _login, _password;
    CloneId _cloneId{};
    Provider _provider{};

    std::string _bearerToken;                 // empty: not signed in
    Request _authorizationRequest;            // the sign-in or registration on its way
    std::deque<Request> _authorizationQueue;  // those that wait for it
    std::unique_ptr<Caches> _caches;
};

}  // namespace Vantor::Cubora
