#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Canvas.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// A page of the inventory. It shows while the canvas on its object is on.
class InventoryInnerPanel : public Engine::Component {
public:
    virtual void Open(IClientPlayerController& player) {
        Player = &player;
        GetComponent<Engine::Canvas>()->SetEnabled(true);
    }
    // Also one that was never opened.
    virtual void Close() { GetComponent<Engine::Canvas>()->SetEnabled(false); }

protected:
    // Of the last opening.
    IClientPlayerController* Player = nullptr;
};

}  // namespace Vantor::Cubora
