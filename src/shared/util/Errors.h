#pragma once

#include <stdexcept>

namespace Vantor::Orbweave {

// An argument that the operation doesn't take.
struct ArgumentError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A text or record that isn't in the expected form.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A call that the object's state doesn't allow.
struct InvalidOperationError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct NotImplementedError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace Vantor::Orbweave
