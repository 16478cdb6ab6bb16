/*
 * Prefixes log lines with the class found in the creating function's signature.
 */
#include "frame/spare/VantorLogger.h"

#include <string_view>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

// "void Game::Pool<T>::Fill(int) [with T = Chunk]" gives "Game::Pool<T>"; a function without an owner gives its name.
static std::string_view OwnerOf(std::string_view signature) {
    // Spaces and "::" count only outside angle brackets. In the example above, start is 5 and
    // lastScope 18.
    size_t start = 0, end = 0, lastScope = 0;
    for (int depth = 0; end < signature.size() && (depth > 0 || signature[end] != '('); end++) {
        char letter = signature[end];
        depth += (letter == '<') - (letter == '>');
        if (depth > 0) continue;
        if (letter == ' ') start = end + 1;
        if (signature.substr(end, 2) == "::") lastScope = end;
    }
    // A scope before start belongs to the return type: "std::string Name()" gives "Name".
    return signature.substr(start, (lastScope > start ? lastScope : end) - start);
}

// The default argument is evaluated at the call, so it names the creator's function.
VantorLogger::VantorLogger(std::source_location creator)
    : _classPrefix(std::string(OwnerOf(creator.function_name())) + ": ") {}

void VantorLogger::Log(const std::string& message) const {
    DebugVantor::LogDebugError(_classPrefix + message);
}

void VantorLogger::LogException() const {
    DebugVantor::LogException();
}

}  // namespace Vantor::Cubora
