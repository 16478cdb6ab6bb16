#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Toggle.h"
#include "shared/types/WeatherType.h"

namespace Vantor::Cubora {

// The part of the HUD with which a creative player makes rain, snow and lightning.
class WeatherPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Only in creative worlds of one's own, on strong devices.
    static bool IsWeatherEnabled();
    // Shows it, where it is enabled.
    void Activate(bool state);

private:
    void CheckWeather(bool state);
    void Bind(Engine::Toggle& toggle, Orbweave::WeatherType weather, Engine::Toggle& other);

    Engine::Ref<Engine::Toggle> _weatherToggle, _snowToggle, _rainToggle;
    Engine::Ref<Engine::SceneObject> _innerWeatherContainer;
    Engine::Ref<Engine::Button> _lightningButton;
};

}  // namespace Vantor::Cubora
