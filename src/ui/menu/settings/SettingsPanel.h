#pragma once
#include "engine/ui/Toggle.h"
#include "ui/Panel.h"
#include "ui/menu/settings/SettingsPanelOptions.h"
#include "ui/menu/settings/SettingsState.h"

namespace Vantor::Cubora {

// One tab and its page.
struct SettingsGroup {
    Engine::Ref<Engine::Toggle> Toggle;
    Engine::Ref<Cubora::Panel> Panel;

    void Fields(Engine::FieldList& fields) { fields("toggle", Toggle)("panel", Panel); }
};

// The settings, in the menu and in a world. Reports what was changed when it closes.
class SettingsPanel : public Panel {
public:
    SettingsPanel() : Panel(PanelType::SettingsPanel) {}

    void Fields(Engine::FieldList& fields) override { fields("settingsGroup", _settingsGroup); }
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void OnTabChanged(const SettingsGroup& group, bool on);
    // Null when no tab has the page of the options.
    const SettingsGroup* ChosenGroup() const;

    std::vector<SettingsGroup> _settingsGroup;
    std::shared_ptr<SettingsPanelOptions> _options;
    SettingsState _onOpenSettingsState;
};

}  // namespace Vantor::Cubora
