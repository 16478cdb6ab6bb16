#pragma once
#include <string>

#include "engine/core/Event.h"

// The engine's log, and the feed that handlers listen to. Any thread.
namespace Engine {

class Object;

enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

namespace Log {
void Write(LogType type, const std::string& message, const Object* context = nullptr);
inline void Info(const std::string& message) {
    Write(LogType::Log, message);
}
inline void Warning(const std::string& message) {
    Write(LogType::Warning, message);
}
inline void Error(const std::string& message) {
    Write(LogType::Error, message);
}
// The exception being handled; call it inside a catch block.
void Exception(const Object* context = nullptr);

using Feed = Event<LogType, const std::string&, const std::string&>;  // type, message, stack trace
// Raised on the thread that logs.
Feed& AnyThread();
// Raised on the main thread.
Feed& MainThread();

// Whether warnings and plain lines reach the console; errors and exceptions always do.
void SetVerbose(bool verbose);
}  // namespace Log
}  // namespace Engine
