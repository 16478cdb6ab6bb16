#pragma once
#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Log.h"

namespace Engine {
class WebRequest;
struct WebResult;
}  // namespace Engine

namespace Vantor::Cubora {

// An error on its way to the makers. The empty one, without a type, warms the connection up.
struct ErrorRequest {
    std::string LogType, Condition, StackTrace;  // escaped and cut
    int64_t Timestamp = 0;
    int32_t Count = 1;  // of equal errors

    bool IsSame(const ErrorRequest& other) const {
        return LogType == other.LogType && Condition == other.Condition && StackTrace == other.StackTrace;
    }
};

// Posts the errors of the log to the makers, one at a time, and equal ones together. The first of its kind stays for
// the whole run; without an address it takes nothing.
class ErrorAnalyticsController : public Engine::Component {
public:
    // Further kinds of error are dropped while so many wait.
    static constexpr size_t MaxWaitingReports = 100;
    static constexpr float ErrorTimeoutCheck = 10;  // seconds after a failed post

    // These two on any thread.
    static bool IsReady();
    static void OnError(Engine::LogType type, const std::string& condition, const std::string& stackTrace);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void PostError(const ErrorRequest& report);
    void OnPosted(const ErrorRequest& report, const Engine::WebResult& result);
    std::string SerializeError(const ErrorRequest& report);
    const std::string& UserId();

    bool _isInstance = false;
    std::shared_ptr<Engine::WebRequest> _post;
    float _nextPostTime = 0;
    std::string _userId;
};

}  // namespace Vantor::Cubora
