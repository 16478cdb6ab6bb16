#pragma once

#include <string>

namespace Vantor::Orbweave {

// A player as the servers know it.
struct JavaPlayer {
    std::string Name;
    std::string PublicKey;

    friend bool operator==(const JavaPlayer&, const JavaPlayer&) = default;
};

}  // namespace Vantor::Orbweave
