/*
 * Hands error lines to the registered loggers, or prints them with a UTC time when none is
 * registered. Logging works on a copy of the list, so the lock is held only while the list is
 * copied or extended.
 */
#include "shared/net/ITcpLogger.h"

#include <cstdio>
#include <ctime>

namespace Vantor::Orbweave {

void DefaultTcpLogger::LogError(const std::string& message) {
    std::time_t now = std::time(nullptr);
    std::tm utc{};
    gmtime_r(&now, &utc);
    char time[32];
    std::strftime(time, sizeof time, "%Y-%m-%d %H:%M:%S", &utc);
    std::printf("[ERROR] [%s] %s\n", time, message.c_str());
}

void TcpLoggers::Register(std::shared_ptr<ITcpLogger> logger) {
    std::lock_guard lock(_lock);
    _loggers.push_back(std::move(logger));
}

void TcpLoggers::LogError(const std::string& message) const {
    // The copy lets a logger call Register itself without a deadlock; what it adds gets its first
    // line with the next call.
    const auto loggers = All();
    for (const auto& logger : loggers) logger->LogError(message);
    if (loggers.empty()) DefaultTcpLogger().LogError(message);
}

void TcpLoggers::LogError(const std::exception& error, const std::string& prefix) const {
    LogError(prefix + error.what() + " at ");  // exceptions carry no stack trace
}

void TcpLoggers::RaiseGuarded(const std::exception& error, const NetEvent<const std::exception&>& onError) const {
    try {
        onError.Raise(error);
    } catch (const std::exception& handlerError) {
        LogError(handlerError);
    }
}

std::vector<std::shared_ptr<ITcpLogger>> TcpLoggers::All() const {
    std::lock_guard lock(_lock);
    return _loggers;
}

}  // namespace Vantor::Orbweave
