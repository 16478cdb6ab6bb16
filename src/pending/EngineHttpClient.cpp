/*
 * Construction names itself to Pending and adds no other setup in the constructor body.
 */
#include "network/webapi/EngineHttpClient.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EngineHttpClient::EngineHttpClient() {
    Pending("EngineHttpClient::EngineHttpClient");
}

}  // namespace Vantor::Cubora
