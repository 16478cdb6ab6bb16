#pragma once
#include <array>
#include <memory>

#include "engine/core/SceneObject.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;
class ItemGO;
class Particle;

// What a campfire shows beyond its cell: the food on it, and its smoke. Main thread.
class CampfireView : public std::enable_shared_from_this<CampfireView> {
public:
    CampfireView(IServiceLocator& container, Vector3i position) : _container(container), _position(position) {}

    // Air for none.
    void ShowItem(size_t slot, ItemId item);
    void ShowSmoke(bool shown);
    // In blocks above the fire: how high the smoke would rise, and where something stops it.
    void SetSmokeHeight(int height);
    void StopSmokeAt(int height, bool isBlocked);
    // Gives everything back.
    void Clear();

private:
    IServiceLocator& _container;
    const Vector3i _position;
    std::array<Engine::Ref<ItemGO>, 4> _cookingItemGOs;
    Engine::Ref<Particle> _smokeSignalParticle;
    Engine::Ref<Engine::SceneObject> _collider;
    int _smokeHeight = 0;
    bool _smokes = false;
};

}  // namespace Vantor::Cubora
