/*
 * Starts downloads as tasks of the ThreadProcessor and returns the result object that they fill.
 * The context picks the web client, whose routine does the transfer; `Run` steps it once a frame.
 * A guard travels with the task and marks the result as cancelled and completed if the transfer
 * didn't complete it, so whoever waits for `Completed` isn't left waiting by a failed or dropped
 * task.
 */
#include "network/webapi/DownloadHelper.h"

#include "frame/tasks/ThreadProcessor.h"
#include "network/webapi/WebClientWrapperMock.h"
#include "network/webapi/WebClientWrappers.h"

namespace Vantor::Cubora {

namespace {

// Completes a download that didn't complete itself: one that failed, or was dropped, even before its first step.
struct GiveUp {
    template <class T>
    void operator()(DownloadResult<T>* result) const {
        // The transfer has completed it by itself, so its outcome stands.
        if (result->Completed) return;
        result->Cancelled = true;
        result->Completed = true;
    }
};

template <class T>
struct Download {
    // Must stay in front of `Guard`: members are built in this order and destroyed in reverse, so
    // the guard still finds the result alive. Moving a Download empties the old guard, so only the
    // last holder gives up.
    std::shared_ptr<DownloadResult<T>> Result;
    std::unique_ptr<DownloadResult<T>, GiveUp> Guard{Result.get()};
};

template <class T>
Engine::Routine Run(Download<T> download, Engine::Routine transfer) {
    const Download<T> running =
        std::move(download);  // goes with the body; parameters only with the routine's last holder
    while (transfer.Step()) co_yield Engine::NextFrame;
}

template <class T>
void Start(const WebClientHelper& context, std::shared_ptr<DownloadResult<T>> result, Engine::Routine transfer) {
    // The guard exists before the task is handed over, so it also covers a task that never gets to
    // run.
    ThreadProcessor::Instance().AddTask(Run(Download<T>{std::move(result)}, std::move(transfer)), nullptr,
                                        context.PreferredPriority());
}

}  // namespace

std::unique_ptr<IWebClientWrapper> WebClientHelper::GetNewWebCLient() const {
    // The mock comes first, so it is used inside the engine too.
    if (IsMock) return std::make_unique<WebClientWrapperMock>();
    if (IsEngine()) return std::make_unique<EngineWebRequestWrapper>();
    return std::make_unique<WebClientWrapper>();
}

DataDownload DownloadHelper::DownloadDataAsync(const WebClientHelper& context, const std::string& url, float timeout,
                                               std::shared_ptr<SignalHandler> forceStop, size_t sizeLimit) {
    auto result = std::make_shared<DataDownload::element_type>();
    // Set before the transfer is given the result, so that the limit holds from its first step.
    result->SizeLimit = sizeLimit;
    Start(context, result,
          context.GetNewWebCLient()->DownloadDataEnumerator(url, timeout, std::move(forceStop), result));
    return result;
}

StringDownload DownloadHelper::DownloadStringAsync(const WebClientHelper& context, const std::string& url,
                                                   float timeout, std::shared_ptr<SignalHandler> forceStop,
                                                   size_t sizeLimit) {
    auto result = std::make_shared<StringDownload::element_type>();
    result->SizeLimit = sizeLimit;
    // The task, the transfer and the caller share the result, so the download can finish even if
    // the caller lets go of it.
    Start(context, result,
          context.GetNewWebCLient()->DownloadStringEnumerator(url, timeout, std::move(forceStop), result));
    return result;
}

}  // namespace Vantor::Cubora
