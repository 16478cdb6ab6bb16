#pragma once

#include "engine/core/Event.h"
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class EnvironmentManager;

// Hides the edge of the loaded world in the sky's colour, and closes in under water and in lava. Main thread.
class FogController {
public:
    explicit FogController(const EnvironmentManager& environment) : _environment(environment) {}

    // In blocks: where the fog is going to end.
    float Distance() const { return _dist; }
    // With every UpdateFogSize, changed or not.
    Engine::Event<float> DistanceChanged;

    void UpdateSize(int renderDistance);
    // Each frame, with the player's body: the fog gives way as the world ahead is loaded.
    void UpdateFogSize(Engine::Vector3 position, Engine::Quat rotation);
    // Applies distances and colour, or the colour alone.
    void UpdateFog();
    void ChangeFogColor();
    // Once a frame while the player falls asleep.
    void FallAsleep();
    void EnableFog();
    void DisableFog();

private:
    static constexpr float FirstDistance = 60;

    float Width() const;
    static float LoadedAhead(Engine::Vector3 position, Engine::Quat rotation);
    void EaseSize();

    const EnvironmentManager& _environment;
    float _size = FirstDistance;     // where the fog ends now
    float _maxSize = FirstDistance;  // what the render distance allows
    float _dist = FirstDistance;
};

}  // namespace Vantor::Cubora
