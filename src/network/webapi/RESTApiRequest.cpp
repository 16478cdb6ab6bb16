/*
 * Tracks one request from unsent through sent to done or aborted, and reports its failures. Once
 * Successor is set, the state queries, Cancel and Clone are passed on to it. The sender calls
 * MarkSent and later MarkDone or Fail.
 */
#include "network/webapi/RESTApiRequest.h"

#include "engine/core/Engine.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "network/webapi/IHttpClient.h"

namespace Vantor::Cubora {

bool RESTApiRequest::IsUnderWay() const {
    return Successor ? Successor->IsUnderWay() : _state == State::Unsent || _state == State::Sent;
}

bool RESTApiRequest::IsAborted() const {
    return Successor ? Successor->IsAborted() : _state == State::Aborted;
}

bool RESTApiRequest::CanRepeat() const {
    return Successor ? Successor->CanRepeat() : _state == State::Sent && RequestHelper.Method == "GET";
}

void RESTApiRequest::Cancel() {
    if (Successor) return Successor->Cancel();
    if (!IsUnderWay()) return;
    const auto signIn = SignIn.lock();
    if (signIn && signIn->IsUnderWay()) signIn->Cancel();
    // Must be worked out before the state is overwritten. A cancelled sign-in counts as a start,
    // so that request hears of its abort too.
    const bool started = _state == State::Sent || (signIn && signIn->IsAborted());
    _state = State::Aborted;
    if (_transfer) std::exchange(_transfer, nullptr)->Abort();
    if (!started) return;
    DebugVantor::Log(RequestHelper.Method + " request aborted=> Uri=" + RequestHelper.Uri);
    // The captured pointer keeps the request alive until the callback, even if its handle is
    // dropped.
    Engine::RunOnMain([self = shared_from_this()] { self->Fail(IHttpClient::AbortedErrorCode); });
}

ApiRequest RESTApiRequest::Clone() const {
    if (Successor) return Successor->Clone();
    // The copy includes an Authorization header set by UpdateToken.
    return _cached ? nullptr : std::make_shared<RESTApiRequest>(RequestHelper, OnComplete, OnFail);
}

void RESTApiRequest::UpdateToken(const std::string& bearerToken) {
    if (!_cached && !bearerToken.empty()) RequestHelper.Headers["Authorization"] = "Bearer " + bearerToken;
}

void RESTApiRequest::MarkSent(std::shared_ptr<Engine::WebRequest> transfer) {
    _state = State::Sent;
    _transfer = std::move(transfer);
    SignIn.reset();
}

void RESTApiRequest::MarkDone() {
    _state = State::Done;
    _transfer = nullptr;
}

void RESTApiRequest::Fail(int status, const ErrorViewModel& error) {
    MarkDone();
    // MarkDone has just set Done; without this a cancelled request would stop counting as aborted.
    if (status == IHttpClient::AbortedErrorCode) _state = State::Aborted;
    if (OnFail) OnFail(status, error);
}

}  // namespace Vantor::Cubora
