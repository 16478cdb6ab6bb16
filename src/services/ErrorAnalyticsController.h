#pragma once
#include <string>

#include "engine/core/Log.h"

namespace Vantor::Cubora {

// Reports errors to the makers.
class ErrorAnalyticsController {
public:
    static bool IsReady();
    static void OnError(Engine::LogType type, const std::string& condition, const std::string& stackTrace);
};

}  // namespace Vantor::Cubora
