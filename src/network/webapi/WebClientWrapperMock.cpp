/*
 * Downloads by callback instead of by coroutine: each call starts a request at once, and its
 * answer is raised as an event of the matching type. The client holds the requests, which keeps
 * their transfers alive until it goes.
 */
#include "network/webapi/WebClientWrapperMock.h"

#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

template <class T>
static std::shared_ptr<Engine::WebRequest> DownloadAndRaise(
    const std::string& address, const Engine::Event<const DownloadCompletedEventArgs<T>&>& completed) {
    const auto request = Engine::WebRequest::Get(address);
    // Set before Send, so that no answer can come without a receiver.
    request->completed = [raise = completed.Weak()](const Engine::WebResult& answer) {
        DownloadCompletedEventArgs<T> report{.Error = answer.error};
        // An empty body without an error still gives a result, an empty one; only an error leaves
        // it unset.
        if (answer.error.empty()) report.Result.emplace(answer.body.begin(), answer.body.end());
        raise(report);
    };
    request->Send();
    return request;
}

void WebClientWrapperMock::DownloadDataAsync(const std::string& address) {
    DebugVantor::Log("WebClientWrapperMock.DownloadDataAsync() url is: " + address);
    _requests.push_back(DownloadAndRaise(address, DownloadDataCompleted));
}

void WebClientWrapperMock::DownloadStringAsync(const std::string& address) {
    DebugVantor::Log("WebClientWrapperMock.DownloadStringAsync() url is: " + address);
    _requests.push_back(DownloadAndRaise(address, DownloadStringCompleted));
}

// Not a coroutine itself, so it throws at the call and not at the first step.
Engine::Routine WebClientWrapperMock::DownloadDataEnumerator(std::string, float, Stop, DataDownload) {
    throw Orbweave::NotImplementedError("The web client for tests reports by events");
}

Engine::Routine WebClientWrapperMock::DownloadStringEnumerator(std::string, float, Stop, StringDownload) {
    throw Orbweave::NotImplementedError("The web client for tests reports by events");
}

}  // namespace Vantor::Cubora
