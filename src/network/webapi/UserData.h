#pragma once
#include <string>

namespace Vantor::Cubora {

// Who the player is towards the servers.
class UserData {
public:
    static UserData& Instance();

    std::string PlayerPublicKey() const;
};

}  // namespace Vantor::Cubora
