#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>

namespace Vantor::Cubora {

namespace Helper {

std::string FixArgsParam(const std::string& text);

}  // namespace Helper

}  // namespace Vantor::Cubora
