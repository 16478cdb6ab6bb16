/*
 * Loads the server addresses once, on first use, into one shared object, and judges whether an
 * address is private.
 */
#include "network/webapi/ServerAddresses.h"

#include <regex>

namespace Vantor::Cubora {

ServerAddresses& ServerAddresses::Edit() {
    static ServerAddresses addresses;
    static bool read = Engine::Assets::ReadData(addresses, "ServerAddresses");
    (void)read;
    return addresses;
}

bool IsPrivateChannel(const std::string& address) {
    // After the host only a port, slash or end may follow, so "localhostess" fails.
    static const std::regex local(R"(http://(localhost|127\.0\.0\.1)(:\d{1,5})?(/|$))");
    return address.starts_with("https://") || std::regex_search(address, local, std::regex_constants::match_continuous);
}

}  // namespace Vantor::Cubora
