/*
 * Plain holders for how an operation ended and for a list of data.
 */
#pragma once
#include <string>
#include <vector>

namespace Vantor::Cubora {

struct OperationResult {
    bool Success = false, Aborted = false;
    std::string ErrorMessage;
};

template <class T>
struct ExtendedInfoContainer {
    std::vector<T> Data;
};

}  // namespace Vantor::Cubora
