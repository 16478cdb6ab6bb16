#pragma once
#include <optional>

#include "engine/core/Event.h"
#include "network/webapi/WebClientWrappers.h"

namespace Engine {
class WebRequest;
}

namespace Vantor::Cubora {

// A download that failed or was cancelled has no result.
template <class T>
struct DownloadCompletedEventArgs {
    std::optional<T> Result;
    std::string Error;
    bool Cancelled = false;
};
using VantorDownloadDataCompletedEventArgs = DownloadCompletedEventArgs<std::vector<uint8_t>>;
using VantorDownloadStringCompletedEventArgs = DownloadCompletedEventArgs<std::string>;

// The web client for tests: it reports by events, on the main thread, and its downloads end with it.
class WebClientWrapperMock : public IWebClientWrapper {
public:
    // The listing of a shared world's folder.
    static constexpr const char* FilesString =
        R"(<a href="data1.map"> <a href="data1.pak"> <a href="icon.jpg"> <a href="info.json">)";

    Engine::Event<const VantorDownloadDataCompletedEventArgs&> DownloadDataCompleted;
    Engine::Event<const VantorDownloadStringCompletedEventArgs&> DownloadStringCompleted;

    void DownloadDataAsync(const std::string& address);    // spare
    void DownloadStringAsync(const std::string& address);  // spare

    // These two throw NotImplementedError.
    Engine::Routine DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                           DataDownload result) override;
    Engine::Routine DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                             StringDownload result) override;

private:
    std::vector<std::shared_ptr<Engine::WebRequest>> _requests;
};

}  // namespace Vantor::Cubora
