/*
 * Implements the signals that remember being raised. Both change their state under a lock and call
 * handlers after releasing it, so a handler may use the signal again without deadlock.
 */
#include "frame/events/Signal.h"

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

void LogSignalError() {
    DebugVantor::LogException();
}

// Whoever subscribes from here on is late.
Engine::Event<>::Prepared BufferedSignal::Called() {
    // Flag and handler list are taken together: a subscriber is either in this list or sees the
    // flag and calls itself.
    std::lock_guard lock(_lock);
    _wasCalled = true;
    return _handlers.Prepare();
}

void BufferedSignal::Fire() {
    Called().Raise();
}
void BufferedSignal::FireGuarded() {
    Called().RaiseGuarded(LogSignalError);
}

void BufferedSignal::Clear() {
    std::lock_guard lock(_lock);
    _handlers.Clear();
    _wasCalled = false;
}

void BufferedSignal::ResetSignalState() {
    std::lock_guard lock(_lock);
    _wasCalled = false;
}

bool BufferedSignal::WasCalled() const {
    std::lock_guard lock(_lock);
    return _wasCalled;
}

std::any SignalHandler::Src() const {
    std::lock_guard lock(_lock);
    return _src;
}

void SignalHandler::Raise(std::any source) {
    {
        std::lock_guard lock(_lock);
        // Of several racing calls the first wins; the sources of the others are dropped.
        if (_raised) return;
        _src = source;
        _raised.store(true, std::memory_order_release);
    }
    SignalEvent.Raise(source);
}

void SignalHandler::Reset() {
    std::lock_guard lock(_lock);
    _src.reset();
    // Subscribers go too and must subscribe again after a reset.
    SignalEvent.Clear();
    _raised.store(false, std::memory_order_release);
}

}  // namespace Vantor::Cubora
