#pragma once

#include "engine/core/Component.h"

namespace Engine {
struct AirSettings;
class MeshRenderer;
class Renderer;
}  // namespace Engine

namespace Vantor::Cubora {

// How the sky's one colour varies with the direction: deeper overhead, glowing towards a low sun, grey in bad weather.
// The dome shows it, and the fog takes the same colours, so far land melts into what is behind it.
class Atmosphere : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Once a tick: the sky closes or clears a little.
    void MoveOvercast(bool isOvercast);

    void ShowOpenSky(int64_t tickOfDay);
    // `daylight` from 0 to 1.
    void ShowWater(float daylight);
    void ShowLava();
    void ShowNether();

private:
    void Show(const Engine::AirSettings& air, float starlight = 0);

    Engine::Ref<Engine::MeshRenderer> _dome;
    Engine::Ref<Engine::Renderer> _stars;
    float _overcast = 0;
};

}  // namespace Vantor::Cubora
