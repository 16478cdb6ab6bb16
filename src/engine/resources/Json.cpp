/*
 * Parses JSON text without throwing on bad syntax, then refuses values with more than 200 levels
 * of nesting.
 */
#include "engine/resources/Json.h"

#include <nlohmann/json.hpp>

namespace Engine {

// Goes no deeper than the limit itself, so the check can't use up the stack. With levels = 1, [1]
// passes and [[1]] is too deep.
static bool IsDeeperThan(const nlohmann::json& value, int levels) {
    if (!value.is_structured()) return false;
    return levels == 0 || std::any_of(value.begin(), value.end(),
                                      [&](const nlohmann::json& inner) { return IsDeeperThan(inner, levels - 1); });
}

nlohmann::json ParseJson(std::string_view text) {
    constexpr int MostLevels = 200;
    constexpr bool Throws = false, AllowsComments = true;
    nlohmann::json value = nlohmann::json::parse(text, nullptr, Throws, AllowsComments);
    if (IsDeeperThan(value, MostLevels)) value = nlohmann::json::value_t::discarded;
    return value;
}

}  // namespace Engine
