/*
 * Starts a web request as a routine on the thread processor and hands back a shared result at
 * once. The routine looks at the request once a frame until it is done, cancelled or too late,
 * then fills the result. The caller and the routine share ownership of the result, so either may
 * let go first. Its plain fields have no lock: they may be read only after Completed is seen to be
 * true.
 */
#include "common/DownloadHelper.h"

#include "engine/core/Engine.h"
#include "engine/platform/Web.h"
#include "frame/events/Signal.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Cubora {

namespace {

template <class T>
struct Completion {
    // The release store publishes the plain fields written before it to a thread that loads
    // Completed as true.
    std::shared_ptr<DownloadResult<T>> result;
    ~Completion() { result->Completed.store(true, std::memory_order_release); }  // however the routine ends
};

// The parameters are taken by value because the routine outlives the call that made it.
template <class T>
Engine::Routine Download(std::shared_ptr<DownloadResult<T>> result, std::string url, float timeout,
                         std::shared_ptr<SignalHandler> forceStop) {
    // Declared first, so it is destroyed last, after the request.
    Completion<T> completion{result};
    auto request = Engine::WebRequest::Get(url);
    request->Send();
    double end = Engine::Clock::Stopwatch() + timeout;
    while (true) {
        co_yield Engine::NextFrame;
        // Cancelling wins over the timeout, and both are tested before Done: an answer first
        // noticed after the deadline still counts as timed out.
        result->Cancelled = forceStop && forceStop->Raised();
        result->TimeOutReached = !result->Cancelled && Engine::Clock::Stopwatch() > end;
        if (result->Cancelled || result->TimeOutReached) {
            if (result->TimeOutReached) result->Error = "Timeout";  // who looks at the error alone must see one
            request->Abort();
            co_return;
        }
        if (request->Done()) break;
    }
    const Engine::WebResult& answer = request->Result();
    result->Error = answer.error;
    if (answer.error.empty()) result->Result = T(answer.body.begin(), answer.body.end());
}

template <class T>
std::shared_ptr<DownloadResult<T>> Start(const WebClientHelper& context, const std::string& url, float timeout,
                                         std::shared_ptr<SignalHandler> forceStop) {
    auto result = std::make_shared<DownloadResult<T>>();
    ThreadProcessor::Instance().AddTask(Download<T>(result, url, timeout, std::move(forceStop)), nullptr,
                                        context.PreferredPriority());
    return result;
}

}  // namespace

std::shared_ptr<DownloadResult<std::vector<uint8_t>>> DownloadHelper::DownloadDataAsync(
    const WebClientHelper& context, const std::string& url, float timeout, std::shared_ptr<SignalHandler> forceStop) {
    return Start<std::vector<uint8_t>>(context, url, timeout, std::move(forceStop));
}

std::shared_ptr<DownloadResult<std::string>> DownloadHelper::DownloadStringAsync(
    const WebClientHelper& context, const std::string& url, float timeout, std::shared_ptr<SignalHandler> forceStop) {
    return Start<std::string>(context, url, timeout, std::move(forceStop));
}

}  // namespace Vantor::Cubora
