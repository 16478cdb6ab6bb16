#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <atomic>
#include <string>

namespace Vantor::Network {

// Tells a request under way that nobody waits for it any more. Any thread.
class RequestCancelationToken {
public:
    bool IsCanceled() const { return _isCanceled; }
    void Cancel() { _isCanceled = true; }

private:
    std::atomic<bool> _isCanceled{false};
};

// Not on the main thread: they wait for an answer, half a second at most.
struct BalancerClientUtils {
    // The first 80 characters of a page; empty without one.
    static std::string GetHtmlFromUri(const std::string& uri);
    // Whether the page that always answers does so; false when there is none.
    static bool CheckInternetReachability();
};

}  // namespace Vantor::Network
