#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string_view>

namespace Engine {

// For texts from outside. A damaged one gives a discarded value, and so does one nested so deeply that walking or
// copying it could use up the stack. Comments are allowed.
nlohmann::json ParseJson(std::string_view text);

}  // namespace Engine
