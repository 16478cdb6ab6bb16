#pragma once
#include <memory>

#include "network/webapi/IRESTApiRequest.h"

namespace Vantor::Cubora {

class RESTApiRequest;

// Carries the web API's requests.
class IHttpClient {
public:
    static constexpr int HttpErrorCode = 666, AbortedErrorCode = 777;
    static constexpr float RequestTimeout = 15;  // seconds

    virtual ~IHttpClient() = default;

    // One of its callbacks comes in a later frame. A request that has ended is not sent.
    virtual void ProcessRequest(std::shared_ptr<RESTApiRequest> request) = 0;
};

}  // namespace Vantor::Cubora
