#pragma once
#include "network/webapi/IHttpClient.h"

namespace Vantor::Cubora {

// Sends through the engine: only encrypted and to the server with the pinned key, or to this machine.
class EngineHttpClient : public IHttpClient {
public:
    static constexpr size_t LongestAnswer = 8 << 20;
    static inline float TransferTimeout = RequestTimeout;  // by the real clock

    void ProcessRequest(std::shared_ptr<RESTApiRequest> request) override;
};

}  // namespace Vantor::Cubora
