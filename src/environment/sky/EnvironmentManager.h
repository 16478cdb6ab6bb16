#pragma once
#include <memory>

#include "engine/core/Component.h"
#include "environment/DayNightTimeManager.h"
#include "environment/sky/FogController.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class CloudController;
class MoonController;
class SkyController;
class SunController;

// The sky as the local player sees it: owns sun, moon, clouds and fog, and knows what the camera is in.
class EnvironmentManager : public Engine::Component {
public:
    static constexpr Engine::Color InLavaColor{175 / 255.0f, 60 / 255.0f, 40 / 255.0f};
    static constexpr Engine::Color InNetherColor{15 / 255.0f, 2 / 255.0f, 0};

    void Fields(Engine::FieldList& fields) override;
    // Once, after the player has its weather view.
    void Init(ClientPlayerController* player);

    const Engine::Ref<SunController>& Sun() const { return _sun; }
    const Engine::Ref<MoonController>& Moon() const { return _moon; }
    const Engine::Ref<SkyController>& Sky() const { return _sky; }
    const Engine::Ref<CloudController>& Clouds() const { return _clouds; }
    Cubora::FogController* FogController() const { return _fogController.get(); }

    // Of the camera.
    bool IsInWater() const { return _isInWater; }
    bool IsInLava() const { return _isInLava; }
    bool IsInNether() const { return _isInNether; }
    bool SeesSky() const { return !_isInWater && !_isInLava && !_isInNether; }

    // Of sky and fog, now.
    Engine::Color GetColor() const;
    // The blocks that the player's effects add to the sight under water.
    float UnderwaterVisionDistance() const;
    // Undoes the darkness of falling asleep.
    void CancelSleep(DayNightInterval interval);

private:
    void OnInjectedGame();
    void OnEjectedGame();
    void OnTick(int64_t);
    void OnDuskInProgress(float progress);
    void OnDawnInProgress(float progress);
    void OnNightHasStarted();
    void OnDayHasStarted();
    void CheckColoring();
    void ShowSurroundings();

    Engine::Ref<SunController> _sunTemplate, _sun;
    Engine::Ref<MoonController> _moonTemplate, _moon;
    Engine::Ref<SkyController> _skyTemplate, _sky;
    Engine::Ref<CloudController> _cloudsTemplate, _clouds;
    Engine::Ref<ClientPlayerController> _player;
    std::unique_ptr<Cubora::FogController> _fogController;
    Engine::Color _inWaterColor{0, 16 / 255.0f, 141 / 255.0f};
    bool _isInWater = false, _isInLava = false, _isInNether = false;
};

}  // namespace Vantor::Cubora
