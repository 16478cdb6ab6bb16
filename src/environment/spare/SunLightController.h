#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class IPlayerController;

// Falls along the heading of its object.
class DirectionalLight : public Engine::Component {
public:
    Engine::Color Color = Engine::Color::White;
};

// Turns and colours the light on its object by the time of day.
class SunLightController : public Engine::Component {
public:
    void Init(const IPlayerController*);  // like the sun and the moon
    // Twice a day from one side to the other.
    void Processed(int64_t tick);
    const Cubora::DirectionalLight& DirectionalLight() const { return *_light; }

    void OnDuskInProgress(float progress);
    void OnDownInProgress(float progress);
    void OnNightHasStarted() { OnDuskInProgress(1); }
    void OnDayHasStarted() { OnDownInProgress(1); }

private:
    Engine::Ref<Cubora::DirectionalLight> _light;
    int64_t _lastProcessedTime = -1;
};

}  // namespace Vantor::Cubora
