/*
 * Declares a settings page whose rows come and go with the state of the game, which is why most
 * sliders have a container beside them.
 */
#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Slider.h"
#include "ui/menu/settings/SettingsSubPanel.h"

namespace Vantor::Cubora {

// Sound, camera, difficulty and daylight.
class GameSettingsSubPanel : public SettingsSubPanel {
public:
    GameSettingsSubPanel() : SettingsSubPanel(PanelType::GameSettingsSubPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    Engine::Ref<Engine::Slider> _soundVolume, _musicVolume, _camType, _levelsDifficulty, _alwaysDay;
    Engine::Ref<Engine::Button> _comicsButton;
    // Each holds a whole row, so that hiding it takes the label along with the control.
    Engine::Ref<Engine::SceneObject> _camTypeContainer, _levelsDifficultyContainer, _alwaysDayContainer,
        _comicsContainer;
};

}  // namespace Vantor::Cubora
