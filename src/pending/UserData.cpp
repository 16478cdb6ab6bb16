/*
 * Shares one UserData, built on the first Instance call and kept until program exit.
 */
#include "network/webapi/UserData.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

UserData& UserData::Instance() {
    static UserData instance;
    return instance;
}

std::string UserData::PlayerPublicKey() const {
    Pending("UserData::PlayerPublicKey");
    return {};
}

}  // namespace Vantor::Cubora
