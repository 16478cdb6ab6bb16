#pragma once
#include <atomic>
#include <string>

namespace Engine {
class Object;
}

namespace Vantor::Cubora {

// The game's log. Prints nothing until Level is All, which the program's argument "-log" and the tests set.
// Any thread.
//
//     try { ... } catch (...) { DebugVantor::LogException(); }
class DebugVantor {
public:
    enum class LogLevel { Exceptions = 0, Errors = 1, Warnings = 2, All = 3 };
    enum class LogCategory { None = 0, Any = 1, RESTApi = 2, Multiplayer = 4 };  // bits

    static inline std::atomic<LogLevel> Level = LogLevel::Errors;
    static inline std::atomic<LogCategory> EnabledLogCategory = LogCategory::Any;
    // Puts the category's colour, the thread and the category in front of each line.
    static inline std::atomic<bool> EnableColors = false;

    // Informational and debug lines are left out of this build.
    static void Log(const std::string& message, LogCategory category = LogCategory::Any,
                    const Engine::Object* context = nullptr) {}
    static void LogDebugError(const std::string& message, LogCategory category = LogCategory::Any) {}
    static void LogWarning(const std::string& message, LogCategory category = LogCategory::Any,
                           const Engine::Object* context = nullptr);
    static void LogError(const std::string& message, LogCategory category = LogCategory::Any,
                         const Engine::Object* context = nullptr);
    // The exception being handled.
    static void LogException(LogCategory category = LogCategory::Any);

    static bool CanPrint(LogCategory category);
    static std::string CreateColorMessage(const std::string& message, LogCategory category);
};

}  // namespace Vantor::Cubora
