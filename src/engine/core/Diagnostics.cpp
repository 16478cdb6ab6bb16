/*
 * Turns type names and the call stack into readable text for logs.
 */
#include "engine/core/Diagnostics.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <memory>

namespace Engine {

std::string TypeName(const std::type_info& type) {
    int status = 0;
    // The demangled name is allocated with malloc, hence std::free. When it fails the result is
    // null and the raw name is used.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : type.name();
}

std::string StackTrace(int skipped) {
    constexpr int MostFrames = 32;
    void* frames[MostFrames];
    int count = backtrace(frames, MostFrames);
    std::unique_ptr<char*, void (*)(void*)> symbols(backtrace_symbols(frames, count), std::free);
    std::string trace;
    // Frame 0 is this function, so the default starts at 1. Without symbols the trace is empty.
    for (int i = skipped + 1; symbols && i < count; i++) (trace += symbols.get()[i]) += '\n';
    return trace;
}

}  // namespace Engine
