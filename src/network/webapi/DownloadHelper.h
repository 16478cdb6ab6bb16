#pragma once
#include "frame/records/Constants.h"
#include "frame/tasks/Priority.h"
#include "network/webapi/DownloadResult.h"

namespace Vantor::Cubora {

class IWebClientWrapper;
class SignalHandler;

// The two ways of downloading: one stepped on the main thread, and one on a worker, for large files.
class WebClientHelper {
public:
    enum class WebClientType : int32_t { EngineWebRequest = 0, WebClient = 1 };
    // Both kinds hand out the client for tests.
    static inline std::atomic<bool> IsMock = false;

    explicit constexpr WebClientHelper(WebClientType type) : _type(type) {}
    constexpr Priority PreferredPriority() const { return IsEngine() ? Priority::MainThread : Priority::Caching; }
    int MaxConcurrentDownloads() const {
        return IsMock ? 100 : IsEngine() ? 30 : Constants::SimultiniousWebClientsDownloadsAllowed;
    }
    std::unique_ptr<IWebClientWrapper> GetNewWebCLient() const;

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

    static DataDownload DownloadDataAsync(const WebClientHelper& context, const std::string& url, float timeout,
                                          std::shared_ptr<SignalHandler> forceStop = nullptr,
                                          size_t sizeLimit = DefaultDownloadLimit);
    static StringDownload DownloadStringAsync(const WebClientHelper& context, const std::string& url, float timeout,
                                              std::shared_ptr<SignalHandler> forceStop = nullptr,
                                              size_t sizeLimit = DefaultDownloadLimit);
};

}  // namespace Vantor::Cubora
