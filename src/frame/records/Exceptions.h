#pragma once
#include <stdexcept>
#include <string>

namespace Vantor::Cubora {

struct NotEnoughArgumentsException : std::runtime_error {
    NotEnoughArgumentsException(int given, int minimum)
        : std::runtime_error("Not enough arguments. " + std::to_string(given) + " given, but minimum " +
                             std::to_string(minimum) + " required.") {}
};

// An operation was called on a thread that may not call it.
struct InvalidThreadException : std::runtime_error {  // spare
    using std::runtime_error::runtime_error;
};

}  // namespace Vantor::Cubora
