#pragma once

#include <exception>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "shared/net/NetEvent.h"

namespace Vantor::Orbweave {

class ITcpLogger {
public:
    virtual ~ITcpLogger() = default;
    virtual void LogError(const std::string& message) = 0;
};

// Writes to the standard output.
class DefaultTcpLogger : public ITcpLogger {
public:
    void LogError(const std::string& message) override;
};

// Passes each line to every logger, in the order of registering; while there is none, to the default one.
class TcpLoggers {
public:
    TcpLoggers() = default;
    TcpLoggers(const TcpLoggers& other) : _loggers(other.All()) {}

    void Register(std::shared_ptr<ITcpLogger> logger);
    void LogError(const std::string& message) const;
    // Its text, after the prefix.
    void LogError(const std::exception& error, const std::string& prefix = "") const;
    // What a handler throws is only logged.
    void RaiseGuarded(const std::exception& error, const NetEvent<const std::exception&>& onError) const;

private:
    std::vector<std::shared_ptr<ITcpLogger>> All() const;

    mutable std::mutex _lock;
    std::vector<std::shared_ptr<ITcpLogger>> _loggers;
};

}  // namespace Vantor::Orbweave
