/*
 * Gathers logged errors from any thread and posts them to the error server one at a time. OnError
 * shortens and escapes a report and puts it in a global queue, where equal reports are merged. A
 * single component that lives across scenes first posts an empty message, then takes reports from
 * the queue in OnUpdate whenever no post is running. A failed post goes back into the queue and
 * delays the next one.
 */
#include "services/liveops/ErrorAnalyticsController.h"

#include <fmt/format.h>
#include <deque>
#include <mutex>

#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Device.h"
#include "engine/platform/Web.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/ServerAddresses.h"
#include "services/UriData.h"
#include "shared/types/Provider.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ErrorAnalyticsController);

namespace {
constexpr const char* ErrorsPath = "/api/errors";
constexpr const char* ErrorContentType = "application/x-www-form-urlencoded; charset=utf-8";
constexpr const char* LogTypeNames[] = {"Error", "Assert", "Warning", "Log", "Exception"};
constexpr size_t MaxMessageLength = 1000, MaxUserDataLength = 1625;
constexpr int64_t UtcMark = int64_t{1} << 62;
constexpr float PostTimeout = 30;
constexpr size_t MaxErrorAnswerBytes = 64 * 1024;

// Outlives the component, since any thread may log at any time.
class ErrorQueue {
public:
    // An equal report only raises the waiting one's Count, even when the queue is full. A new one
    // is dropped once MaxWaitingReports are waiting, which bounds the memory a flood of errors can
    // take.
    void Push(const ErrorRequest& report) {
        std::lock_guard lock(_lock);
        for (ErrorRequest& waiting : _reports) {
            if (waiting.IsSame(report)) return void(waiting.Count += report.Count);
        }
        if (_reports.size() < ErrorAnalyticsController::MaxWaitingReports) _reports.push_back(report);
    }
    std::optional<ErrorRequest> Pop() {
        std::lock_guard lock(_lock);
        if (_reports.empty()) return std::nullopt;
        ErrorRequest oldest = std::move(_reports.front());
        _reports.pop_front();
        return oldest;
    }

private:
    std::mutex _lock;
    std::deque<ErrorRequest> _reports;
};

ErrorQueue waitingErrors;
// Atomic because IsReady may be asked on one thread while the component changes it on another.
std::atomic<bool> reporterIsReady = false;

std::string EncodeString(std::string_view value, size_t maxLength) {
    // The first cut limits the work of escaping; the second is needed because escaping can
    // lengthen the text.
    return EscapeUriData(value.substr(0, maxLength)).substr(0, maxLength);
}
}  // namespace

bool ErrorAnalyticsController::IsReady() {
    return reporterIsReady;
}

void ErrorAnalyticsController::OnError(Engine::LogType type, const std::string& condition,
                                       const std::string& stackTrace) {
    const std::string message = EncodeString(condition, MaxMessageLength);
    // The type's number indexes LogTypeNames, so the array must keep the order of Engine::LogType.
    waitingErrors.Push({.LogType = LogTypeNames[int(type)],
                        .Condition = message,
                        .StackTrace = EncodeString(stackTrace, MaxUserDataLength - message.size()),
                        .Timestamp = Engine::Clock::UtcTicks()});
}

void ErrorAnalyticsController::OnCreate() {
    // A second component, or one with no server address, destroys itself before it claims to be
    // the instance; the _isInstance checks below then keep it idle.
    if (IsReady() || ServerAddresses::Get().ErrorApiUrl.empty()) return Engine::Destroy(&GetObject());
    GetObject().KeepAcrossScenes();
    reporterIsReady = _isInstance = true;
}

void ErrorAnalyticsController::OnStart() {
    // A default report has no LogType, which PostError sends as "Data=Empty".
    if (_isInstance) PostError({});
}

void ErrorAnalyticsController::OnUpdate() {
    // A running post or the pause after a failure leaves the reports in the queue, where equal
    // ones go on merging.
    if (!_isInstance || _post || Engine::Clock::RealNow() < _nextPostTime) return;
    if (const std::optional<ErrorRequest> report = waitingErrors.Pop()) PostError(*report);
}

void ErrorAnalyticsController::OnDestroy() {
    if (!_isInstance) return;
    reporterIsReady = false;
    if (_post) _post->Abort();
    // The queue is global and would otherwise hand its old reports to a later instance.
    while (waitingErrors.Pop()) {
    }
}

void ErrorAnalyticsController::PostError(const ErrorRequest& report) {
    const std::string body = report.LogType.empty() ? "Data=Empty" : SerializeError(report);
    _post = Engine::WebRequest::Post(ServerAddresses::Get().ErrorApiUrl + ErrorsPath, {body.begin(), body.end()},
                                     ErrorContentType);
    _post->timeout = PostTimeout;
    _post->sizeLimit = MaxErrorAnswerBytes;
    // The report is copied because the caller's may be gone when the answer comes, and self is
    // checked because the component may be destroyed by then.
    _post->completed = [self = Engine::Ref(this), report](const Engine::WebResult& result) {
        if (self) self->OnPosted(report, result);
    };
    _post->Send();
}

void ErrorAnalyticsController::OnPosted(const ErrorRequest& report, const Engine::WebResult& result) {
    if (result.networkError || result.httpError) {
        _nextPostTime = Engine::Clock::RealNow() + ErrorTimeoutCheck;
        // Joins the back of the queue, or merges with an equal report that arrived meanwhile,
        // adding up their counts.
        waitingErrors.Push(report);
    }
    // Done last, because report lives in the handler that the request owns. It also lets OnUpdate
    // send the next report.
    _post.reset();
}

std::string ErrorAnalyticsController::SerializeError(const ErrorRequest& report) {
    // Condition and StackTrace were already escaped in OnError, so escaping them here would do it
    // twice.
    const std::pair<const char*, std::string> tags[] = {
        {"LL", report.LogType},
        {"M", report.Condition},
        {"ST", report.StackTrace},
        {"Ts", std::to_string(report.Timestamp | UtcMark)},
        {"AI", EscapeUriData(Engine::Device::ApplicationId())},
        {"DM", EscapeUriData(Engine::Device::Model())},
        {"OSV", EscapeUriData(Engine::Device::System())},
        {"Pr", ToString(Provider::Google)},
        {"V", Constants::ProtocolVersion},
        {"UI", EscapeUriData(UserId())},
        {"C", std::to_string(report.Count)},
    };
    std::string body = "Data=";
    // A count of 3 is written as <C>3</C>.
    for (const auto& [tag, content] : tags) body += fmt::format("<{0}>{1}</{0}>", tag, content);
    return body;
}

const std::string& ErrorAnalyticsController::UserId() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // Asks until the network gives an id that isn't empty, then keeps it, so later reports still
    // carry it when the network is gone. Until then the id is sent empty.
    if (_userId.empty() && locator && locator->Network()) _userId = locator->Network()->UserId();
    return _userId;
}

}  // namespace Vantor::Cubora
