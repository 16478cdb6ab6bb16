#pragma once
#include <functional>
#include <memory>

namespace Vantor::Cubora {

// An action that waits for some real seconds, through scene changes too, and is taken back when its owner ends. Main
// thread.
class RealDelay {
public:
    // In place of one that still waits.
    void Start(float seconds, std::function<void()> action);
    void Cancel() { _action.reset(); }

private:
    std::shared_ptr<std::function<void()>> _action;
};

}  // namespace Vantor::Cubora
