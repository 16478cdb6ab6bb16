#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace Vantor::Cubora {

class Precipitation;
struct PrecipitationData;

// Switches rain or snow on and off.
class PrecipitationController {
public:
    virtual ~PrecipitationController() = default;

    const Engine::Ref<Cubora::Precipitation>& Precipitation() const { return _precipitation; }
    bool IsActive() const { return _isActive; }
    // What is shown already only moves to the player.
    void Show();
    void Hide();

protected:
    PrecipitationController(Engine::Ref<Cubora::Precipitation> effect, const PrecipitationData& data);

private:
    virtual void OnShown() {}
    virtual void OnHidden() {}

    Engine::Ref<Cubora::Precipitation> _precipitation;
    bool _isActive = false;
};

class SnowController final : public PrecipitationController {
public:
    SnowController();
};

// Rain is heard, and takes a while to start and to end.
class RainController final : public PrecipitationController, public Engine::Subscriber {
public:
    static constexpr int TransitionTicks = 50;

    RainController();

    // On each tick of a transition, with the ticks that it has lasted.
    Engine::Event<int> OnStartRain, OnFinishRain;

private:
    void OnShown() override;
    void OnHidden() override;
    void BeginTransition();
    void OnTick(int64_t);

    int _transitionTicks = 0;
};

}  // namespace Vantor::Cubora
