#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include <thread>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

// Asks a condition again and again, on a thread of its own, until it holds. The polling ends with the object, and
// when the condition throws.
class AsyncLogic {
public:
    // Raised on the polling thread; a handler must neither restart nor destroy the object.
    Engine::Event<AsyncLogic&> Completed;

    // Milliseconds until the first question, and between the following ones. Ends an earlier polling.
    void Start(int dueTime, int period, std::function<bool()> condition);

private:
    std::jthread _timer;
};

}  // namespace Vantor::Cubora
