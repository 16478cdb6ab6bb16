/*
 * Filters warnings, errors and exceptions by level and category before passing them to the
 * engine's log. CanPrint is asked first, so a rejected line costs no formatting.
 */
#include "frame/DebugVantor.h"

#include <fmt/format.h>

#include "engine/core/Log.h"

namespace Vantor::Cubora {

namespace {
constexpr const char* BlackTag = "<color=#000000>";
constexpr const char* BlueTag = "<color=#0000FF>";
constexpr const char* EndTag = "</color>=> ";

const char* NameOf(DebugVantor::LogCategory category) {
    switch (category) {
        case DebugVantor::LogCategory::None: return "None";
        case DebugVantor::LogCategory::RESTApi: return "RESTApi";
        case DebugVantor::LogCategory::Multiplayer: return "Multiplayer";
        // Combined bits end up here too, such as RESTApi with Multiplayer.
        default: return "Any";
    }
}

// Numbers threads from 1 in the order in which they first ask, and each keeps its number.
int ThreadNumber() {
    static std::atomic<int> threads{0};
    thread_local const int number = ++threads;
    return number;
}
}  // namespace

bool DebugVantor::CanPrint(LogCategory category) {
    if (Level < LogLevel::All) return false;
    int enabled = static_cast<int>(EnabledLogCategory.load()), wanted = static_cast<int>(category);
    // Unless Any is enabled, every wanted bit must be: with only RESTApi (2) enabled, a wanted 6
    // leaves 2 and is refused. Lines of category Any are then refused as well, while None, having
    // no bits, passes.
    return (enabled & static_cast<int>(LogCategory::Any)) || (wanted & enabled) == wanted;
}

std::string DebugVantor::CreateColorMessage(const std::string& message, LogCategory category) {
    if (!EnableColors) return message;
    const char* colour = category == LogCategory::RESTApi ? BlueTag : BlackTag;
    // Gives, for example, "<color=#000000>01:Any</color>=> message".
    return fmt::format("{}{:02}:{}{}{}", colour, ThreadNumber(), NameOf(category), EndTag, message);
}

void DebugVantor::LogWarning(const std::string& message, LogCategory category, const Engine::Object* context) {
    if (CanPrint(category))
        Engine::Log::Write(Engine::LogType::Warning, CreateColorMessage(message, category), context);
}

void DebugVantor::LogError(const std::string& message, LogCategory category, const Engine::Object* context) {
    if (CanPrint(category)) Engine::Log::Write(Engine::LogType::Error, CreateColorMessage(message, category), context);
}

void DebugVantor::LogException(LogCategory category) {
    if (CanPrint(category)) Engine::Log::Exception();
}

}  // namespace Vantor::Cubora
