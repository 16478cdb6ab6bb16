#pragma once
#include <functional>
#include <memory>

#include "network/webapi/records/ErrorRecords.h"

namespace Vantor::Cubora {

// The handle of one request to the web API. The request goes on when its handle is dropped.
class IRESTApiRequest {
public:
    virtual ~IRESTApiRequest() = default;

    // The answer came from the client's cache, and has been given already.
    virtual bool Cached() const = 0;
    // Neither answered nor aborted.
    virtual bool IsUnderWay() const = 0;
    virtual bool IsAborted() const = 0;
    // It is on its way and only asks: a second copy buys and changes nothing.
    virtual bool CanRepeat() const = 0;
    // Its failure callback gets the client's AbortedErrorCode; one that still waited for another's sign-in hears
    // nothing.
    virtual void Cancel() = 0;
    // The same request with the same callbacks, not yet sent. Null for a cached one.
    virtual std::shared_ptr<IRESTApiRequest> Clone() const = 0;
};

using ApiRequest = std::shared_ptr<IRESTApiRequest>;

// How a request ends. Each callback is told the status first, and each may be null.
template <class ViewModel>
using WebAnswer = std::function<void(int, const ViewModel&)>;
using WebSuccess = std::function<void(int)>;
using WebFailure = std::function<void(int)>;
using WebRefusal = std::function<void(int, const ErrorViewModel&)>;

namespace HttpStatus {
constexpr int Ok = 200, NoContent = 204, NotModified = 304, BadRequest = 400, Unauthorized = 401, Forbidden = 403,
              InternalServerError = 500;
}

}  // namespace Vantor::Cubora
