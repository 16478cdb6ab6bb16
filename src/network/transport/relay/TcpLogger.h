#pragma once

#include "frame/DebugVantor.h"
#include "shared/net/ITcpLogger.h"

namespace Vantor::Cubora::Relay {

// The game's log. What goes wrong with a stranger's connection is no fault of the game.
class TcpLogger : public Orbweave::ITcpLogger {
public:
    void LogError(const std::string& message) override { DebugVantor::LogWarning(message); }
};

}  // namespace Vantor::Cubora::Relay
