/*
 * Builds requests for the web API, signs the player in or registers an account when no token is at
 * hand, and repeats a directly sent request once after a 401. Get and Post pass what they build to
 * SendWithAuthorization, which sends it at once or parks it in _authorizationQueue. One sign-in,
 * held in _authorizationRequest, serves the whole queue: success puts the new token into the
 * waiting requests and sends them, final failure fails them. A refused login may lead on to a
 * registration while the queue keeps waiting. Token, queue and sign-in are shared without a lock.
 */
#include "network/webapi/RestApiClient.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/platform/Web.h"
#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/RESTApiRequest.h"
#include "network/webapi/RestApiCaches.h"
#include "network/webapi/ServerAddresses.h"
#include "network/webapi/UserData.h"
#include "network/webapi/records/RecordJson.h"

namespace Vantor::Cubora {

[[maybe_unused]] static const bool ResetsClientAtStop =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, [] { RestApiClient::Instance().Reset(); }});

RestApiClient::RestApiClient() {
    Reset();
}
// Defined here because unique_ptr needs the complete Caches type to delete it, and the header only
// declares that type.
RestApiClient::~RestApiClient() = default;

RestApiClient& RestApiClient::Instance() {
    static RestApiClient instance;
    return instance;
}

// The constructor runs this too, so _httpClient and _caches are set from the start. The empty host
// makes HasHost false, and requests built from then on have an empty Uri until Init supplies a
// host.
void RestApiClient::Reset() {
    Init(std::make_shared<EngineHttpClient>(), "", {}, {}, "", "", "");
    _bearerToken.clear();
    _authorizationRequest = nullptr;
    _authorizationQueue.clear();
    _caches = std::make_unique<Caches>();
}

void RestApiClient::Init(std::shared_ptr<IHttpClient> httpClient, const std::string& host, CloneId clone,
                         Provider provider, const std::string& protocolVersion, const std::string& login,
                         const std::string& password) {
    _httpClient = std::move(httpClient);
    _host = host;
    _cloneId = clone;
    _provider = provider;
    _protocolVersion = protocolVersion;
    _login = login;
    _password = password;
}

void RestApiClient::InvalidateCache() {
    auto empty = [](auto& catalogue) {
        for (auto& [category, pages] : catalogue) {
            // The page is set to null but its map entry stays, because an answer on its way holds
            // a reference to that slot and will still write to it.
            for (auto& [end, page] : pages) page = nullptr;
        }
    };
    _caches->Of = {};
    empty(_caches->Worlds);
    empty(_caches->Blueprints);
}

// --- Sending

void RestApiClient::ProcessRequest(ApiRequest request) {
    // Sends directly, without the token check of SendWithAuthorization. Null, or another kind of
    // IRESTApiRequest, is ignored.
    if (auto own = std::dynamic_pointer_cast<RESTApiRequest>(request)) _httpClient->ProcessRequest(std::move(own));
}

void RestApiClient::RequestGoogle() {
    const std::string& page = ServerAddresses::Get().CheckInternetConnectionUrl;
    if (!page.empty()) Engine::WebRequest::Get(page)->Send();
}

RestApiClient::Request RestApiClient::Build(const std::string& method, const std::string& path, std::string body,
                                            TextAnswer onComplete, WebRefusal onFail) {
    // The token is copied into the header now. A request that then waits for a sign-in needs
    // UpdateToken before it goes out.
    RequestHelper helper{.Method = method,
                         .Uri = HasHost() ? fmt::format("{0}/api{1}", _host, path) : "",
                         .Headers = {{"Authorization", "Bearer " + _bearerToken}, {"api-version", Version}},
                         .BodyString = std::move(body)};
    // Wraps the caller's callback, which may be null, so OnFail can be called without a check.
    // Clearing the token on a 401 makes the next operation sign in again.
    auto failed = [this, onFail](int status, const ErrorViewModel& error) {
        if (status == HttpStatus::Unauthorized) _bearerToken.clear();
        if (onFail) onFail(status, error);
    };
    return std::make_shared<RESTApiRequest>(std::move(helper), std::move(onComplete), failed);
}

RestApiClient::Request RestApiClient::Get(const std::string& path, TextAnswer onComplete, WebRefusal onFail) {
    return SendWithAuthorization(Build("GET", path, "", std::move(onComplete), std::move(onFail)));
}

RestApiClient::Request RestApiClient::Post(const std::string& path, std::string body, TextAnswer onComplete,
                                           WebRefusal onFail) {
    return SendWithAuthorization(Build("POST", path, std::move(body), std::move(onComplete), std::move(onFail)));
}

RestApiClient::Request RestApiClient::SendWithAuthorization(Request request) {
    // Without a host no sign-in could succeed, so the request goes straight on to the HTTP client,
    // which reports the failure.
    if (HasHost() && (_bearerToken.empty() || !UserData::Instance().PlayerRegistered())) {
        AwaitSignIn(request);
        return request;
    }
    // The token may have run out; that is worth one sign-in.
    const auto again = std::static_pointer_cast<RESTApiRequest>(request->Clone());
    // The clone was taken before OnFail is replaced here, so a second 401 on it reaches the
    // callback from Build and starts no further repeat. The handle is weak because the request
    // owns this lambda; a shared pointer would keep the request alive through itself.
    request->OnFail = [this, again, handle = std::weak_ptr(request)](int status, const ErrorViewModel& error) {
        if (status != HttpStatus::Unauthorized) return again->OnFail(status, error);
        _bearerToken.clear();
        if (const auto first = handle.lock()) first->Successor = again;
        AwaitSignIn(again);
    };
    _httpClient->ProcessRequest(request);
    return request;
}

// --- Signing in

void RestApiClient::AwaitSignIn(const Request& request) {
    if (_authorizationRequest && _authorizationRequest->IsAborted()) {
        // That sign-in is about to fail all that wait for it.
        return Engine::RunOnMain([this, request] {
            // AwaitSignIn checks again in that later call, and puts the request off once more if
            // the aborted sign-in is still set. A request that was cancelled in the meantime is
            // dropped.
            if (request->IsUnsent()) AwaitSignIn(request);
        });
    }
    // Later requests join the queue and share the sign-in that the first one started.
    _authorizationQueue.push_back(request);
    if (_authorizationRequest) return;
    if (UserData::Instance().PlayerRegistered()) {
        const LoginEditModel model{{ServerAddresses::Get().ClientId, _protocolVersion}, _login, _password};
        // No success callback is needed, since Login sends the queue itself. Its failure goes to
        // OnLoginRefused, which chooses between a registration and failing the queue.
        _authorizationRequest = std::static_pointer_cast<RESTApiRequest>(
            Login(model, nullptr, std::bind_front(&RestApiClient::OnLoginRefused, this)));
    } else {
        StartRegistration();
    }
    // Only the request that started the sign-in gets this link; those that joined the queue
    // returned above.
    request->SignIn = _authorizationRequest;
}

void RestApiClient::StartRegistration() {
    const RegisterEditModel model{{ServerAddresses::Get().ClientId, _protocolVersion}, _cloneId, _provider};
    _authorizationRequest = std::static_pointer_cast<RESTApiRequest>(Register(model, nullptr, nullptr));
}

// A ban, an old version or a fault of the server is no reason to give up an account.
static bool BlamesTheKeys(const ApiError& error) {
    using enum ErrorCode;
    const ErrorCode code = error.ErrorCode;
    return code == NotFound || code == UserNotFound || code == InvalidUsernameOrPassword || code == EmptyLogin ||
           code == EmptyPassword;
}

void RestApiClient::OnLoginRefused(int status, const ErrorViewModel& error) {
    // Every listed error must blame the keys: UserNotFound alone leads to a new account,
    // UserNotFound beside any code outside the list fails the queue. An empty list passes, as
    // all_of is true for it. A token that arrived meanwhile also rules out a registration.
    if (status == HttpStatus::BadRequest && _bearerToken.empty() && std::ranges::all_of(error.Errors, BlamesTheKeys)) {
        StartRegistration();
    } else {
        ProcessFailAuthorizationQueue(status, error);
    }
}

// The token goes into a header, the keys into files and names.
static const std::string& NeedOneLine(const std::string& text) {
    constexpr size_t Longest = 8192;
    // Control characters such as a line break are refused, and 8192 bytes is the longest text that
    // passes. Reading bytes as unsigned lets UTF-8 through, whose high bytes could otherwise count
    // as negative.
    if (text.empty() || text.size() > Longest || std::ranges::any_of(text, [](uint8_t c) { return c < ' '; })) {
        throw RecordJson::Unreadable("The answer lacks a usable token or key");
    }
    return text;
}

void RestApiClient::TakeToken(const std::string& token) {
    _bearerToken = NeedOneLine(token);
}

ApiRequest RestApiClient::Login(const LoginEditModel& model, WebAnswer<LoginViewModel> onComplete, WebRefusal onFail) {
    auto answered = [this, onComplete](int status, const std::string& text) {
        const auto account = RecordJson::Read<LoginViewModel>(text);
        TakeToken(account.Token);
        LoggedIn.Raise(account.Role);
        _authorizationRequest = nullptr;
        if (onComplete) onComplete(status, account);
        ProcessAuthorizationQueue();
    };
    auto failed = [this, onFail](int status, const ErrorViewModel& error) {
        // Cleared before onFail, because OnLoginRefused may store a registration here that must
        // not be overwritten.
        _authorizationRequest = nullptr;
        if (HasHost() && status != AbortedErrorCode) LoginFailed.Raise();
        if (onFail) onFail(status, error);
    };
    // Goes to the HTTP client directly. Through Post it would join the queue that waits for this
    // very sign-in.
    const Request request = Build("POST", "/Login/Token", RecordJson::Write(model), answered, failed);
    _httpClient->ProcessRequest(request);
    return request;
}

ApiRequest RestApiClient::Register(const RegisterEditModel& model, WebAnswer<RegisterViewModel> onComplete,
                                   WebRefusal onFail) {
    auto answered = [this, onComplete](int status, const std::string& text) {
        const auto account = RecordJson::Read<RegisterViewModel>(text);
        // All three texts are checked before anything is stored, so an unusable one leaves the old
        // token and keys in place.
        NeedOneLine(account.Login);
        NeedOneLine(account.Password);
        TakeToken(account.Token);
        _login = account.Login;
        _password = account.Password;
        Registered.Raise(account.Login, account.Password, account.UserName, account.Role);
        _authorizationRequest = nullptr;
        if (onComplete) onComplete(status, account);
        ProcessAuthorizationQueue();
    };
    auto failed = [this, onFail](int status, const ErrorViewModel& error) {
        _authorizationRequest = nullptr;
        if (HasHost() && status != AbortedErrorCode) RegistrationFailed.Raise();
        if (onFail) onFail(status, error);
        // Nothing is left to try after a failed registration, so the queue fails here. Login
        // leaves that choice to its onFail.
        ProcessFailAuthorizationQueue(status, error);
    };
    const Request request = Build("POST", "/Login/Register", RecordJson::Write(model), answered, failed);
    _httpClient->ProcessRequest(request);
    return request;
}

void RestApiClient::ProcessAuthorizationQueue() {
    // The queue is emptied before the loop, so a request that is queued during it lands in the
    // fresh deque and does not disturb the iteration.
    for (const Request& request : std::exchange(_authorizationQueue, {})) {
        if (!request->IsUnsent()) continue;
        request->UpdateToken(_bearerToken);
        _httpClient->ProcessRequest(request);
    }
}

void RestApiClient::ProcessFailAuthorizationQueue(int status, const ErrorViewModel& error) {
    for (const Request& request : std::exchange(_authorizationQueue, {})) {
        // Caught for each request, so that one throwing callback does not keep the others from
        // hearing of the failure.
        try {
            if (request->IsUnsent()) request->Fail(status, error);
        } catch (...) {
            Engine::Log::Exception();
        }
    }
}

}  // namespace Vantor::Cubora
