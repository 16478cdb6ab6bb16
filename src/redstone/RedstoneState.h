/*
 * None, at zero, stands apart from both Activated and Deactivated.
 */
#pragma once

namespace Vantor::Cubora {

enum class RedstoneState { None = 0, Activated = 1, Deactivated = 2 };

}  // namespace Vantor::Cubora
