/*
 * Ties the sliders of the controls page to the game settings. OnCreate binds each slider once to a
 * getter and a setter of IGameSettings, and Open decides at each opening whether the item
 * durability row is shown.
 */
#include "ui/menu/settings/ControlSettingsSubPanel.h"

#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ControlSettingsSubPanel);

void ControlSettingsSubPanel::Fields(Engine::FieldList& fields) {
    SettingsSubPanel::Fields(fields);
    fields("sensivity", _sensivity)("inversionY", _inversionY)("leftHand", _leftHand)("autoJump", _autoJump);
    fields("controlsSize", _controlsSize)("useJoystick", _useJoystick)("showHandsSlider", _showHandsSlider);
    fields("itemDurability", _itemDurability)("itemDurabilityContainer", _itemDurabilityContainer);
}

void ControlSettingsSubPanel::OnCreate() {
    using S = IGameSettings;
    Bind(*_sensivity, Share, &S::Sensivity, &S::SetSensivity);
    Bind(*_inversionY, Switch, &S::InversionY, &S::SetInversionY);
    Bind(*_leftHand, Switch, &S::LeftHand, &S::SetLeftHand);
    Bind(*_autoJump, Switch, &S::AutoJump, &S::SetAutoJump);
    // The size has a range of its own, from 50 to 100, while the others use the shared Share and
    // Switch ranges.
    Bind(*_controlsSize, {.min = 50, .max = 100}, &S::ControlsSize, &S::SetControlsSize);
    Bind(*_useJoystick, Switch, &S::UseJoystick, &S::SetUseJoystick);
    Bind(*_itemDurability, Switch, &S::ItemDurability, &S::SetItemDurability);
    Bind(*_showHandsSlider, Switch, &S::ShowHands, &S::SetShowHands);
}

void ControlSettingsSubPanel::Open(PanelOptionsPtr options) {
    SettingsSubPanel::Open(options);
    // Decided at each opening, because the same page serves both inside a game, where the row is
    // hidden, and outside one.
    _itemDurabilityContainer->SetActive(!IServiceLocator::Current().GameInjected());
}

}  // namespace Vantor::Cubora
