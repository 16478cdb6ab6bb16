#pragma once

namespace Vantor::Cubora {

// Calls off delayed work: whoever runs the work looks first.
struct CancelHandler {
    bool Canceled = false;

    void Cancel() { Canceled = true; }
};

}  // namespace Vantor::Cubora
