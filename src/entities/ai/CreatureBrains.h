#pragma once

namespace Vantor::Cubora {

// Decides what a creature does.
class CreatureBrains {
public:
    // What all of them share.
    static void Clear();
};

}  // namespace Vantor::Cubora
