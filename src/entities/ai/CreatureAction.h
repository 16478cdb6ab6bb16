#pragma once

namespace Vantor::Cubora {

// What a creature is doing.
class CreatureAction {
public:
    // Frees the idle ones.
    static void ClearPool();
};

}  // namespace Vantor::Cubora
