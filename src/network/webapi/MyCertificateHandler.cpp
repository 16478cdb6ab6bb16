/*
 * Compares a server's key, written as hexadecimal digits, with the configured one, ignoring case;
 * an empty key never matches.
 */
#include "network/webapi/MyCertificateHandler.h"

#include <fmt/format.h>
#include <strings.h>

#include "network/webapi/ServerAddresses.h"

namespace Vantor::Cubora {

bool MyCertificateHandler::ValidateCertificate(const std::vector<uint8_t>& key) {
    // Two digits per byte: 0x0a gives "0a".
    const std::string digits = fmt::format("{:02x}", fmt::join(key, ""));
    return !key.empty() && strcasecmp(digits.c_str(), ServerAddresses::Get().ApiKey.c_str()) == 0;
}

}  // namespace Vantor::Cubora
