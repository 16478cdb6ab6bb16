/*
 * Notes where each step of a scenario was called from and joins the notes, oldest first, into one
 * text.
 */
#include "tools/spare/playtests/PlayTestContext.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora::PlayTests {

// The default argument is evaluated at the call, so the note names the line that called Add.
PlayTestContext& PlayTestContext::Add(std::source_location caller) {
    _stackTraces.push_back(fmt::format("{} at {}:{}", caller.function_name(), caller.file_name(), caller.line()));
    if (_debug) DebugVantor::Log(fmt::format("$$$[{:05}]: {}", DebugCounter++, ToString()));
    return *this;
}

std::string PlayTestContext::ToString() const {
    std::string text;
    for (const std::string& step : _stackTraces) text += "\n---\n" + step;
    return text;
}

}  // namespace Vantor::Cubora::PlayTests
