#include "network/webapi/ServerAddresses.h"

namespace Vantor::Cubora {

const ServerAddresses& ServerAddresses::Get() {
    static ServerAddresses addresses;
    static bool read = Engine::Assets::ReadData(addresses, "ServerAddresses");
    (void)read;
    return addresses;
}

}  // namespace Vantor::Cubora
