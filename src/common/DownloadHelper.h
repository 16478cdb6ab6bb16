#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

class SignalHandler;

// What a download reports. The caller polls `Completed`, which comes in every case; the rest is read after that.
template <class T>
struct DownloadResult {
    std::atomic<bool> Completed{false};
    bool Cancelled = false;  // stopped by the caller, or not finished
    T Result;                // empty on failure
    std::string Error;
    bool TimeOutReached = false;
};

// The two ways of downloading: one stepped on the main thread, and one on a worker, for large files.
class WebClientHelper {
public:
    enum class WebClientType : int32_t { EngineWebRequest = 0, WebClient = 1 };
    explicit constexpr WebClientHelper(WebClientType type) : _type(type) {}
    constexpr Priority PreferredPriority() const { return IsEngine() ? Priority::MainThread : Priority::Caching; }
    constexpr int MaxConcurrentDownloads() const { return IsEngine() ? 30 : 10; }

private:
    constexpr bool IsEngine() const { return _type == WebClientType::EngineWebRequest; }
    WebClientType _type;
};

// Files that are fetched by address, outside the web API. `timeout` in seconds; raising `forceStop` cancels. Any
// thread.
class DownloadHelper {
public:
    static constexpr WebClientHelper EngineWebRequest{WebClientHelper::WebClientType::EngineWebRequest};
    static constexpr WebClientHelper WebClient{WebClientHelper::WebClientType::WebClient};

    static std::shared_ptr<DownloadResult<std::vector<uint8_t>>> DownloadDataAsync(
        const WebClientHelper& context, const std::string& url, float timeout,
        std::shared_ptr<SignalHandler> forceStop = nullptr);
    static std::shared_ptr<DownloadResult<std::string>> DownloadStringAsync(
        const WebClientHelper& context, const std::string& url, float timeout,
        std::shared_ptr<SignalHandler> forceStop = nullptr);
};

}  // namespace Vantor::Cubora
