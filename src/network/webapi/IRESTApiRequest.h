#pragma once
#include <memory>

namespace Vantor::Cubora {

// The handle of one request to the web API.
class IRESTApiRequest {
public:
    virtual ~IRESTApiRequest() = default;

    // The answer came from the client's cache, and has been given already.
    virtual bool Cached() const = 0;
    // Neither answered nor aborted.
    virtual bool IsUnderWay() const = 0;
    // Its failure callback gets the client's AbortedErrorCode.
    virtual void Cancel() = 0;
    // The same request with the same callbacks, not yet sent.
    virtual std::shared_ptr<IRESTApiRequest> Clone() const = 0;
};

}  // namespace Vantor::Cubora
