#pragma once

#include "engine/core/Routine.h"
#include "engine/maths/Maths.h"
#include "ui/Panel.h"

namespace Engine {
class Button;
class Image;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

// Night turns to morning while the player sleeps. It closes when the sleep ends, either way.
class SleepPanel : public Panel {
public:
    SleepPanel() : Panel(PanelType::SleepPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    Engine::Routine PassNight();
    // From 0 at night to 1 in the morning.
    void ShowProgress(float progress);

    Engine::Ref<Engine::Transform> _dayNightCyclePivot;
    Engine::Ref<Engine::Image> _coloredBackground, _coloredLight;
    Engine::Ref<Engine::Button> _cancelSleep;
    Engine::Color _backgroundSleepColor = Engine::Color32{110, 0, 120, 255};
    Engine::Color _backgroundAwakeColor = Engine::Color32{255, 192, 0, 255};
    Engine::Color _highlightSleepColor = Engine::Color32{255, 70, 200, 255};
    Engine::Color _highlightAwakeColor = Engine::Color32{255, 230, 135, 255};
};

}  // namespace Vantor::Cubora
