#pragma once

namespace Vantor::Cubora {

class Entity;
class IPlayerController;

// Hides an entity's view where the camera can't see it: too far away, or beside and behind the picture. Main thread.
class EntityCuller {
public:
    EntityCuller(const IPlayerController& player, Entity& entity) : _player(player), _entity(entity) {}

    // Each game tick.
    void CheckVisibility();
    // Blocks from the camera; farther entities are never shown.
    float DisableVisiblityIfDistanceBelow() const;

private:
    const IPlayerController& _player;
    Entity& _entity;
};

}  // namespace Vantor::Cubora
