#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// Who or what holds a creature's lead.
struct LeadData {
    // Null when the lead is tied to a fence.
    IClientPlayerController* player = nullptr;
    Engine::Vector3 FencePos;

    // The hand of the player, or the fence. Main thread.
    Engine::Vector3 Pos() const;
};

}  // namespace Vantor::Cubora
