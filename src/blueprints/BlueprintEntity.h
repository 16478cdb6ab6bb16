#pragma once

namespace Vantor::Cubora {

// A blueprint as something to collide with.
class BlueprintEntity {
public:
    // Forgets all of them.
    static void ClearActiveEntities();
};

}  // namespace Vantor::Cubora
