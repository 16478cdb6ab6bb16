#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class Bobber;
class Item;
class ClientPlayerController;
class IServiceLocator;

// The fishing rod and its bobber.
class PlayerFishingController {
public:
    PlayerFishingController(IServiceLocator& container, ClientPlayerController& player);

    // Null unless it is out.
    Cubora::Bobber* Bobber() const;
    void OnUpdate();
    // True when the press belongs to the rod.
    bool TryFishOnDigBlock(Engine::Vector3 screenPos, float holdDuration);
    void PointerUp();
    void UseFishingRod();
    void DrawFishingLine();
    // Either may be null.
    void TakeItemInHand(const Item* item, const Item* prevItem);
};

}  // namespace Vantor::Cubora
