#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;

// Something that a player taps.
class IInteractable {
public:
    virtual ~IInteractable() = default;

    // A tap on the face with this normal; false lets the held item be placed there.
    virtual bool Use(IPlayerController* playerController, Orbweave::Vector3i blockWorldPos, Engine::Vector3 normal,
                     IServiceLocator& container) const = 0;
};

}  // namespace Vantor::Cubora
