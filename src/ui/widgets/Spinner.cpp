/*
 * Turns a wheel for the time of a request, and sends the request again when it is overdue. Init
 * arms the timers and OnUpdate watches them: an aborted request is dropped and raises Abandoned,
 * an overdue one is replaced by its clone. The turning has a deadline of its own, apart from the
 * request's.
 */
#include "ui/widgets/Spinner.h"

#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/RestApiClient.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Spinner);

constexpr float SpinnerDegreesPerSecond = -300;

void Spinner::Fields(Engine::FieldList& fields) {
    fields.Optional("wheel", _wheel).Optional("requestButton", _requestButton);
}

void Spinner::OnCreate() {
    if (!_wheel) _wheel = &GetTransform();
    if (_requestButton) _requestButton->clicked.Add(this, &Spinner::OnRetry);
}

void Spinner::OnUpdate() {
    if (IsRotating()) _wheel->Rotate({0, 0, SpinnerDegreesPerSecond * Engine::Clock::Delta()});
    if (_request && _request->IsAborted()) {
        _request = nullptr;
        return Abandoned.Raise();
    }
    // The last copy gets all the time that a request has, and then fails as any other.
    if (!_request || Engine::Clock::Now() < _resendAt || _resendAt > _startedAt + _rotateTimeout) return;
    // With a RequestTimeout of 10 and a _rotateTimeout of 25, copies would go out 10 and 20
    // seconds after the start; the next time, 30, lies past the limit and sends nothing.
    _resendAt = Engine::Clock::Now() + RequestTimeout;
    ProcessRequest();
}

void Spinner::Rotate() {
    // An infinite deadline never passes, so the wheel turns until another call sets a new one.
    _turnsUntil = std::numeric_limits<float>::infinity();
}

void Spinner::StartRotateCor(float timeout) {
    _turnsUntil = Engine::Clock::Now() + timeout;
}

bool Spinner::IsRotating() const {
    return Engine::Clock::Now() < _turnsUntil;
}

void Spinner::Init(std::shared_ptr<IRESTApiRequest> request, float timeout) {
    _request = std::move(request);
    _rotateTimeout = timeout;
    _startedAt = Engine::Clock::Now();
    _resendAt = _startedAt + RequestTimeout;
}

void Spinner::Dispose() {
    _request = nullptr;
    Idle();
}

void Spinner::ProcessRequest() {
    if (!_request || !_request->CanRepeat()) return;
    // The clone takes its place before the old request is cancelled, so whatever Cancel sets off
    // already finds the new one. It may also clear _request, hence the test that follows.
    std::exchange(_request, _request->Clone())->Cancel();
    // The owner may have given up on hearing of it.
    if (_request) RestApiClient::Instance().ProcessRequest(_request);
}

void Spinner::OnRetry() {
    if (!_request || Engine::Clock::Now() - _startedAt <= ClickTimeout) return;
    // A new start gives the request its whole span of repeats again, and makes further clicks wait
    // for ClickTimeout.
    _startedAt = Engine::Clock::Now();
    _resendAt = _startedAt + RequestTimeout;
    ProcessRequest();
    StartRotateCor(_rotateTimeout);
}

}  // namespace Vantor::Cubora
