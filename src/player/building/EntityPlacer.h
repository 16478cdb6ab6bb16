#pragma once

#include <functional>

#include "player/building/IBuildManager.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

class Entity;
struct EntityData;

// Sets out what an item that is no block stands for: a boat, a cart, a rocket or the creature of an egg. Main thread.
class EntityPlacer {
public:
    // `pay` uses the item up, now or in a later frame.
    EntityPlacer(IServiceLocator& container, const BuildRequest& request, std::function<void()> pay);

    // Nothing happens for other items.
    void Place() const;

private:
    void HatchEgg() const;
    void PlaceBoat() const;
    void PlaceCart() const;
    void LaunchRocket() const;

    template <class Kind>
    bool IsTaken(Vector3i cell) const;
    Entity* Spawn(const EntityData& record) const;
    // Once, for the next entity of the kind that comes to life.
    void WhenInited(EntityId id, std::function<void(Entity&)> action) const;

    IServiceLocator& _container;
    const BuildRequest& _request;
    std::function<void()> _pay;
    Vector3i _hitPos, _buildPos;
    BlockData _hitCell;
};

}  // namespace Vantor::Cubora
