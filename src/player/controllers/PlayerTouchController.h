#pragma once

#include "entities/EntityEnumerator.h"
#include "player/ClientPlayerController.h"

namespace Vantor::Cubora {

class PlayerEatingController;
class PlayerFishingController;
class PlayerShootingController;

// Decides what a finger on the world means: a blow, a shot, a meal, a ride, or work for the build manager. Positions
// are points of the screen, in pixels.
class PlayerTouchController {
public:
    PlayerTouchController(IServiceLocator& container, ClientPlayerController& player,
                          PlayerShootingController& shooting, PlayerFishingController& fishing,
                          PlayerEatingController& eating);

    // A finger was lifted after so many seconds.
    void BuildBlock(Engine::Vector3 screenPos, float holdDuration);
    // A finger has been resting for so long.
    void DigBlock(Engine::Vector3 screenPos, float holdDuration);
    void ShowCursor(Engine::Vector3 screenPos, bool show);
    void PointerUp();
    // The picker takes what it points at into the hand.
    void PickSameBlock(Engine::Vector3 screenPos);
    Entity* CheckHitTarget(Engine::Vector3 screenPos, float& distance, HitQuery query = {});

private:
    Engine::Ray RayThrough(Engine::Vector3 screenPos) const;
    // Null also for what the player rides.
    Entity* OtherEntityAt(Engine::Vector3 screenPos, float& distance);
    bool IsWithinUse(Engine::Vector3 position) const;
    bool OffersUse(Entity& entity, float distance) const;
    void Tap(Engine::Vector3 direction, Engine::Vector3 screenPos);
    void Attack(Entity& entity, Engine::Vector3 direction);
    bool CheckHitVehicle(Engine::Vector3 screenPos);
    bool RestsNow(const Entity& entity) const;
    bool HoldsPotionInVain() const;
    void SayThatItRests();
    void SelectEntityInView(Engine::Vector3 screenPos);

    IServiceLocator& _container;
    ClientPlayerController& _player;
    PlayerShootingController& _shooting;
    PlayerFishingController& _fishing;
    PlayerEatingController& _eating;
    EntityEnumerator _entityEnumerator;
    int64_t _lastAttackTime = 0;  // game tick
    bool _canHitVehicle = true;   // once for each press
    bool _isPressSpent = false;   // it was for something else, and digs nothing however long it lasts
};

}  // namespace Vantor::Cubora
