#pragma once
#include <stdexcept>
#include <string>

namespace Vantor::Cubora {

// Ends a transfer of shared content. The message is for the log, not for the player.
struct FailedOperationException : std::runtime_error {
    explicit FailedOperationException(const std::string& message, bool aborted = false)
        : runtime_error(message), Aborted(aborted) {}

    bool Aborted;  // the player stopped it
};

}  // namespace Vantor::Cubora
