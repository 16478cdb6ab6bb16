#pragma once

#include "engine/core/Object.h"
#include "world/processes/explosions/ExplosionController.h"

namespace Engine {
class SceneObject;
}

namespace Vantor::Cubora {

struct BlockDataPosition;
struct EntityData;
class ExplosionEffects;

// Hands out the controllers of explosions. Main thread.
//
//     locator.ExplosionManager()->ActivateController().Explosion(position, 4, {.Causer = player});
class ExplosionManager : public Engine::Subscriber {
public:
    // In ticks: of TNT that was lit by hand, of TNT that another explosion lit, and of a creature that blows up.
    static constexpr int TNTFuse = 80;
    static constexpr int TNTFuseMin = 10, TNTFuseMax = 30;
    static constexpr int CreeperFuse = 30;

    // What was lit in that cell, and is gone from it, burns down, unless somebody else had dug it before.
    static void PrimeTNT(const BlockDataPosition& place, const EntityData& primed, IServiceLocator& container);

    explicit ExplosionManager(IServiceLocator* container);

    // A free one, which is busy until its explosion is over. It lives as long as the world.
    ExplosionController& ActivateController();
    // Smoke and sound alone.
    void PlayExplosionEffect(Engine::Vector3 position, float power);  // spare

private:
    void Dispose();

    IServiceLocator& _container;
    std::vector<std::shared_ptr<ExplosionController>> _explosionControllers;
    Engine::Ref<Engine::SceneObject> _effectsContainer;
    std::vector<Engine::Ref<ExplosionEffects>> _explosionEffects;
};

}  // namespace Vantor::Cubora
