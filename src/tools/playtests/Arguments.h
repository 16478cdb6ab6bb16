#pragma once
#include <string>

namespace Vantor::Cubora {

namespace Helper {

std::string FixArgsParam(const std::string& text);

}  // namespace Helper

}  // namespace Vantor::Cubora
