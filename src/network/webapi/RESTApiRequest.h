#pragma once
#include <map>
#include <string>

#include "network/webapi/IRESTApiRequest.h"

namespace Engine {
class WebRequest;
}

namespace Vantor::Cubora {

// What is sent.
struct RequestHelper {
    std::string Method, Uri;
    std::map<std::string, std::string> Headers;
    std::string BodyString;
};

class RESTApiRequest : public IRESTApiRequest, public std::enable_shared_from_this<RESTApiRequest> {
public:
    // Stands for an answer from the cache.
    RESTApiRequest() : _cached(true), _state(State::Done) {}
    RESTApiRequest(Cubora::RequestHelper helper, WebAnswer<std::string> onComplete, WebRefusal onFail)
        : RequestHelper(std::move(helper)), OnComplete(std::move(onComplete)), OnFail(std::move(onFail)) {}

    Cubora::RequestHelper RequestHelper;
    WebAnswer<std::string> OnComplete;
    WebRefusal OnFail;
    // The sign-in that was started for this request's sake, and is cancelled with it.
    std::weak_ptr<RESTApiRequest> SignIn;
    // The copy that took its place after a refused token. The handle speaks for that from then on.
    std::shared_ptr<RESTApiRequest> Successor;

    bool Cached() const override { return _cached; }
    bool IsUnderWay() const override;
    bool IsAborted() const override;
    bool CanRepeat() const override;
    void Cancel() override;
    ApiRequest Clone() const override;
    void UpdateToken(const std::string& bearerToken);

    bool IsUnsent() const { return _state == State::Unsent; }
    // The transfer is null where there is nobody to send it to.
    void MarkSent(std::shared_ptr<Engine::WebRequest> transfer);
    void MarkDone();
    // Ends it and tells its owner.
    void Fail(int status, const ErrorViewModel& error = {});

private:
    enum class State { Unsent, Sent, Done, Aborted };

    bool _cached = false;
    State _state = State::Unsent;
    std::shared_ptr<Engine::WebRequest> _transfer;
};

}  // namespace Vantor::Cubora
