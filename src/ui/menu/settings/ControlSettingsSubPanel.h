/*
 * Declares a settings page made up of sliders, on/off choices included, so that one way of binding
 * serves them all.
 */
#pragma once
#include "engine/ui/Slider.h"
#include "ui/menu/settings/SettingsSubPanel.h"

namespace Vantor::Cubora {

// Looking, moving, and the controls on the screen.
class ControlSettingsSubPanel : public SettingsSubPanel {
public:
    ControlSettingsSubPanel() : SettingsSubPanel(PanelType::ControlSettingsSubPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    Engine::Ref<Engine::Slider> _sensivity, _inversionY, _leftHand, _autoJump, _controlsSize, _useJoystick,
        _itemDurability, _showHandsSlider;
    // Holds the durability slider's whole row, so that Open can hide it together with its slider.
    Engine::Ref<Engine::SceneObject> _itemDurabilityContainer;
};

}  // namespace Vantor::Cubora
