#include "engine/core/Log.h"

#include <cxxabi.h>
#include <execinfo.h>
#include <unistd.h>

#include <typeinfo>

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

static std::string Readable(const char* mangled) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, &status), std::free);
    return name ? name.get() : mangled;
}

static std::string StackTrace() {
    void* frames[32];
    int count = backtrace(frames, 32);
    std::unique_ptr<char*, void (*)(void*)> symbols(backtrace_symbols(frames, count), std::free);
    std::string trace;
    for (int i = 3; symbols && i < count; i++) (trace += symbols.get()[i]) += '\n';
    return trace;
}

static std::string NameOf(const Object* context) {
    if (!context) return {};
    std::string type = Readable(typeid(*context).name());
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
        [[maybe_unused]] ssize_t written = write(STDERR_FILENO, line.data(), line.size());
    }
    // A handler that logs would go round in circles.
    thread_local bool raising = false;
    if (raising) return;
    raising = true;
    std::string trace = severe ? StackTrace() : std::string();
    try {
        AnyThread().Raise(type, text, trace);
        if (OnMainThread()) {
            MainThread().Raise(type, text, trace);
        } else if (!MainThread().Empty()) {
            RunOnMain([=] { MainThread().Raise(type, text, trace); });
        }
    } catch (...) {
        raising = false;
        throw;
    }
    raising = false;
}

void Exception(const Object* context) {
    try {
        throw;
    } catch (const std::exception& error) {
        Write(LogType::Exception, Readable(typeid(error).name()) + ": " + error.what(), context);
    } catch (...) {
        Write(LogType::Exception, "an unknown exception", context);
    }
}

}  // namespace Engine::Log
