#pragma once

#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class LineRenderer;
}

namespace Vantor::Cubora {

class Bobber;
class ClientPlayerController;
class IServiceLocator;
class Item;

// The fishing rod: one use casts its bobber, the next reels it in.
class PlayerFishingController : public Engine::Subscriber {
public:
    PlayerFishingController(IServiceLocator& container, ClientPlayerController& player)
        : _container(container), _player(player) {}

    // Null unless it is out.
    Cubora::Bobber* Bobber() const { return _bobber.get(); }

    void OnUpdate();
    // True when the press belongs to the rod.
    bool TryFishOnDigBlock(Engine::Vector3 screenPos, float holdDuration);
    void PointerUp() { _bobberReacted = false; }
    void UseFishingRod();
    // Without `catching` the line is only taken in.
    void ReturnBobber(bool catching);
    void DrawFishingLine();
    // Either may be null.
    void TakeItemInHand(const Item* item, const Item* prevItem);
    void StartFishBiteAnimation();  // spare
    // Within the land that is kept around the player.
    bool IsPosInBorders(Orbweave::Vector3i pos) const;  // spare

private:
    void ThrowUpFishingRod();
    void LandCatch();
    void PutLineAway();

    IServiceLocator& _container;
    ClientPlayerController& _player;
    std::shared_ptr<Cubora::Bobber> _bobber;
    Engine::Ref<Engine::LineRenderer> _fishingLine;
    // This press has cast or reeled in already.
    bool _bobberReacted = false;
};

}  // namespace Vantor::Cubora
