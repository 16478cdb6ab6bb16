#pragma once

#include "engine/core/Component.h"

namespace Engine {
class Renderer;
}

namespace Vantor::Cubora {

class EnvironmentManager;
class IPlayerController;

// Circles the player once a day, rising towards +x. Its object stays off until the first tick under the open sky.
class CelestialBodyController : public Engine::Component {
public:
    // In radians above the horizon of the sunrise.
    static float SunAngle(int64_t tickOfDay);

    virtual void Init(const IPlayerController* player, const EnvironmentManager* environment);
    void Processed(int64_t tickOfDay);
    // After the camera entered or left a liquid or the Nether.
    void UpdateLiquidState();
    float DistanceToBody() const { return _distanceToBody; }

protected:
    explicit CelestialBodyController(float angleFromSun) : _angleFromSun(angleFromSun) {}

private:
    void OnRenderDistanceChanged(int previous, int current);
    void OnUpdated();
    void SetCurrentSunPosition();

    const float _angleFromSun;
    const IPlayerController* _player = nullptr;
    const EnvironmentManager* _environment = nullptr;
    float _distanceToBody = 0;
    float _angle = 0;
    bool _isOn = false;
};

class SunController final : public CelestialBodyController {
public:
    SunController() : CelestialBodyController(0) {}
    void Init(const IPlayerController* player, const EnvironmentManager* environment) override;

    void OnDuskInProgress(float progress) { OnDownInProgress(1 - progress); }
    void OnDownInProgress(float progress);
    void OnNightHasStarted() { OnDownInProgress(0); }
    void OnDayHasStarted() { OnDownInProgress(1); }

private:
    Engine::Ref<Engine::Renderer> _mesh;
};

class MoonController final : public CelestialBodyController {
public:
    MoonController() : CelestialBodyController(Engine::Pi) {}
};

}  // namespace Vantor::Cubora
