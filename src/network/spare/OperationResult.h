#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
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
