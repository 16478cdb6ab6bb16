/*
 * Downloads as coroutines that look at the request once a frame and report through a shared
 * result. Both wrappers run the same DownloadRoutine; they differ in that WebClientWrapper serves
 * a single download and refuses further ones. CombineYields drives another routine several steps a
 * frame, for work that would take too long at one step each.
 */
#include "network/webapi/WebClientWrappers.h"

#include "engine/core/Engine.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"

namespace Vantor::Cubora {

using Engine::Routine;

template <class T>
static Routine DownloadRoutine(std::string address, float timeout, IWebClientWrapper::Stop forceStop,
                               std::shared_ptr<DownloadResult<T>> result) {
    // A caller may pass no result; the code below then writes to one of its own.
    if (!result) result = std::make_shared<DownloadResult<T>>();
    const auto request = Engine::WebRequest::Get(address);  // aborts its transfer when it goes
    request->sizeLimit = result->SizeLimit;
    request->Send();
    const double end = Engine::Clock::Stopwatch() + timeout;
    do {
        co_yield Engine::NextFrame;
        // Stopping wins over the timeout, so at most one of the two flags is set. An answer first
        // seen after the time is up still counts as a timeout and is dropped.
        result->Cancelled = forceStop && forceStop->Raised();
        result->TimeOutReached = !result->Cancelled && Engine::Clock::Stopwatch() > end;
    } while (!result->Cancelled && !result->TimeOutReached && !request->Done());

    if (result->TimeOutReached) {
        result->Error = "Timeout";  // who looks at the error alone must see one
    } else if (!result->Cancelled) {
        const Engine::WebResult& answer = request->Result();
        result->Error = answer.error;
        if (answer.error.empty()) result->Result.assign(answer.body.begin(), answer.body.end());
    }
    // Set last, after a stop or timeout too, so whoever waits for it finds the other fields final.
    result->Completed = true;
}

// Ends without touching the caller's result, so Completed is not set there.
static Routine RefuseReuse() {
    DebugVantor::LogError("Reusing is forbidden");
    co_return;
}

Routine EngineWebRequestWrapper::DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                                        DataDownload result) {
    return DownloadRoutine(std::move(address), timeout, std::move(forceStop), std::move(result));
}

Routine EngineWebRequestWrapper::DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                                          StringDownload result) {
    return DownloadRoutine(std::move(address), timeout, std::move(forceStop), std::move(result));
}

Routine WebClientWrapper::DownloadDataEnumerator(std::string address, float timeout, Stop forceStop,
                                                 DataDownload result) {
    // Marks the wrapper as used at the call itself. Both methods share the flag, so a string
    // download after a data download is refused as well.
    if (std::exchange(_used, true)) return RefuseReuse();
    return DownloadRoutine(std::move(address), timeout, std::move(forceStop), std::move(result));
}

Routine WebClientWrapper::DownloadStringEnumerator(std::string address, float timeout, Stop forceStop,
                                                   StringDownload result) {
    if (std::exchange(_used, true)) return RefuseReuse();
    return DownloadRoutine(std::move(address), timeout, std::move(forceStop), std::move(result));
}

Routine WebClientWrapper::CombineYields(Routine enumerator) {
    constexpr double SecondsPerFrame = 0.1;
    while (true) {
        const double end = Engine::Clock::Stopwatch() + SecondsPerFrame;
        // The time is checked only between steps: with steps of 30 ms the fourth starts at 90 ms
        // and the frame's share ends at 120. A step longer than the limit still runs, one a frame.
        do {
            if (!enumerator.Step()) co_return;
        } while (Engine::Clock::Stopwatch() < end);
        co_yield Engine::NextFrame;
    }
}

}  // namespace Vantor::Cubora
