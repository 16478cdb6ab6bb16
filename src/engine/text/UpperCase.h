#pragma once

#include <string>

namespace Engine {

// In every script that has capitals; the same whatever the device's language.
std::string UpperCase(const std::string& text);

}  // namespace Engine
