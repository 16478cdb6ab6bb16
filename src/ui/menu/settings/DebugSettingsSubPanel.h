#pragma once
#include <functional>
#include <string>

#include "engine/ui/DropDown.h"
#include "engine/ui/TextField.h"
#include "ui/menu/settings/SettingsSubPanel.h"

namespace Vantor::Cubora {

// The developers' page: limits and switches that players don't reach, and the choice of the server. It has no tab.
class DebugSettingsSubPanel : public SettingsSubPanel {
public:
    DebugSettingsSubPanel() : SettingsSubPanel(PanelType::DebugSettingsSubPanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

    // Whether it is an IPv4 or IPv6 address.
    static bool CheckIPValid(const std::string& text);

private:
    using Field = Engine::Ref<Engine::TextField>;
    using Slider = Engine::Ref<Engine::Slider>;

    void BindSwitches();
    void BindNumbers();
    // The field shows the setting at each opening, and after each edit.
    void BindNumber(const Field& field, std::function<int()> read, std::function<void(int)> write);
    void BindLimit(const Field& field, int (IGameSettings::*read)() const, void (IGameSettings::*write)(int));
    void OnRunSpeedEdited(const std::string& text);
    void ShowServer();
    void ApplyServer();

    Field _customRenderDistMin, _customRenderDistMax, _customFps, _playerRunSpeedUp, _mainThreadTimeInput;
    Field _maxBlueprintSizeY, _maxBlueprintSizeXZ, _spawnChance, _spawnChanceNether, _serverIP;
    Slider _enableChunkCuller, _enablePartiallyGeneratedChunks, _chunkSerialization, _worldSerializationToggle;
    Slider _verticalSyncToggle, _alwaysNight, _cinematographicCamera, _blocksTextureVariantsEnabledToggle;
    Engine::Ref<Engine::DropDown> _serversDropdown;
    Engine::Ref<Engine::Button> _changeServerButton;
    std::vector<std::function<void()>> _showNumbers;
};

}  // namespace Vantor::Cubora
