/*
 * Runs the settings window as a row of tabs with one page open at a time. A tab's toggle drives
 * its page through OnTabChanged, which also notes the page in the options, and ChosenGroup finds
 * it there again. Opening takes a snapshot of the settings, and closing compares it with the
 * values of that moment to report the differences.
 */
#include "ui/menu/settings/SettingsPanel.h"

#include <algorithm>

#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/webapi/UserData.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SettingsPanel);

void SettingsPanel::OnCreate() {
    for (const SettingsGroup& group : _settingsGroup) {
        if (group.Panel->Type() == PanelType::DebugSettingsSubPanel) Menus::SetShown(*group.Toggle, false);
        // The listener keeps a reference into _settingsGroup, so that vector must not grow or
        // shrink after this.
        group.Toggle->valueChanged.Add(this, [this, &group](bool on) { OnTabChanged(group, on); });
    }
}

void SettingsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    _options = Options<SettingsPanelOptions>();
    if (!_options) _options = std::make_shared<SettingsPanelOptions>();
    // A tab that is already on would raise no change, so its page is opened directly; any other is
    // opened by OnTabChanged. That method writes to _options, which must be set by now.
    if (const SettingsGroup* group = ChosenGroup())
        group->Toggle->IsOn() ? group->Panel->Open(nullptr) : group->Toggle->SetOn(true);

    IGameSettings& settings = *IServiceLocator::Current().GameSettings();
    _onOpenSettingsState = SettingsState(settings);
    settings.SettingsReset.Add(WhileOpen(), [this] { _onOpenSettingsState.Reset = true; });
    UserData::Instance().OnNickNameChange.Add(WhileOpen(),
                                              [this](const std::string&) { _onOpenSettingsState.ReName = true; });
}

void SettingsPanel::Close(bool bySystemButton) {
    // A second close would send the report twice, and before the first opening ChosenGroup would
    // have no _options to read.
    if (!IsOpen()) return;
    Panel::Close(bySystemButton);
    if (const SettingsGroup* group = ChosenGroup()) group->Panel->Close(bySystemButton);
    _onOpenSettingsState.SendChanges(SettingsState(*IServiceLocator::Current().GameSettings()));
}

void SettingsPanel::OnTabChanged(const SettingsGroup& group, bool on) {
    // The chosen tab can't be pressed again, so the player can't switch it off and be left without
    // a page.
    group.Toggle->SetInteractable(!on);
    if (!on) return group.Panel->Close(false);
    // A hidden tab is out of its group's reach.
    for (const SettingsGroup& other : _settingsGroup)
        if (&other != &group) other.Toggle->SetOn(false);
    // Switching the others off has closed their pages by now, so two are never open together.
    group.Panel->Open(nullptr);
    _options->PanelType = group.Panel->Type();
}

const SettingsGroup* SettingsPanel::ChosenGroup() const {
    auto found = std::ranges::find(_settingsGroup, _options->PanelType,
                                   [](const SettingsGroup& group) { return group.Panel->Type(); });
    return found == _settingsGroup.end() ? nullptr : &*found;
}

}  // namespace Vantor::Cubora
