/*
 * Writes log lines to standard error and passes them to two feeds, one raised on the logging
 * thread, the other on the main thread, at once or through RunOnMain. Exceptions are first turned
 * into text and then take the same path through Write. The verbose switch affects standard error
 * alone; the feeds are raised regardless of it.
 */
#include "engine/core/Log.h"

#include <unistd.h>

#include "engine/core/Diagnostics.h"
#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"

namespace Engine::Log {

static std::atomic<bool> verbose{true};

Feed& AnyThread() {
    static Feed feed;
    return feed;
}

Feed& MainThread() {
    static Feed feed;
    return feed;
}

void SetVerbose(bool on) {
    verbose = on;
}

static std::string NameOf(const Object* context) {
    if (!context) return {};
    std::string type = TypeName(typeid(*context));
    if (auto* object = dynamic_cast<const SceneObject*>(context)) return object->Name() + ": ";
    if (auto* component = dynamic_cast<const Component*>(context)) {
        return component->GetObject().Name() + " (" + type + "): ";
    }
    return type + ": ";
}

void Write(LogType type, const std::string& message, const Object* context) {
    std::string text = NameOf(context) + message;
    bool severe = type != LogType::Log && type != LogType::Warning;
    if (severe || verbose) {
        static const char* const names[]{"error", "assert", "warning", "log", "exception"};
        std::string line = std::string(names[static_cast<int>(type)]) + ": " + text + "\n";
        // One direct call for the whole line leaves nothing in a buffer should the process die
        // next.
        [[maybe_unused]] ssize_t written = write(STDERR_FILENO, line.data(), line.size());
    }
    // A handler that logs would go round in circles.
    thread_local bool raising = false;
    // The nested line has had its chance at standard error above and skips only the feeds.
    if (raising) return;
    raising = true;
    std::string trace = severe ? StackTrace(2) : std::string();
    try {
        AnyThread().Raise(type, text, trace);
        if (OnMainThread()) {
            MainThread().Raise(type, text, trace);
        } else if (!MainThread().Empty()) {
            RunOnMain([=] { MainThread().Raise(type, text, trace); });
        }
    } catch (...) {
        // Left set, the flag would cut this thread off from the feeds for good.
        raising = false;
        throw;
    }
    raising = false;
}

void Exception(const Object* context) {
    try {
        // Rethrown to learn its type; with no exception being handled, this would end the program.
        throw;
    } catch (const std::exception& error) {
        Write(LogType::Exception, TypeName(typeid(error)) + ": " + error.what(), context);
    } catch (...) {
        Write(LogType::Exception, "an unknown exception", context);
    }
}

}  // namespace Engine::Log
