#pragma once
#include <cstdint>
#include <vector>

namespace Vantor::Cubora::MyCertificateHandler {

// Whether a server's bare RSA key is the web API's. Any thread.
bool ValidateCertificate(const std::vector<uint8_t>& key);

}  // namespace Vantor::Cubora::MyCertificateHandler
