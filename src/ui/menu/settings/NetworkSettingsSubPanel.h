#pragma once
#include "engine/ui/Text.h"
#include "ui/menu/settings/SettingsSubPanel.h"

namespace Vantor::Cubora {

// The player's id, the chat behind its age gate and password, the platform's game services, and the reset.
class NetworkSettingsSubPanel : public SettingsSubPanel {
public:
    NetworkSettingsSubPanel() : SettingsSubPanel(PanelType::NetworkSettingsSubPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void OpenInternal();
    void OnGameServiceConnectChanged(bool connected);

    // Shows what the settings say, and listens to the switch.
    void BindChatSwitch();
    void OnChatActivatorSelected(float value);
    void AskForAge();
    // Leads to the password, where there is one.
    void AllowChat();
    void AskForPassword();
    void OfferPassword();

    Engine::Ref<Engine::Text> _publicKey, _version;
    Engine::Ref<Engine::Slider> _chatActivator;
    Engine::Ref<Engine::Button> _benchmarkButton, _resetButton, _achievementsButton, _leaderboardsButton;
    Engine::Ref<Engine::Button> _loginButton, _logoutButton;
    Engine::Ref<Engine::Image> _playServiceIcon;
    Engine::Ref<Engine::Sprite> _connectedIcon, _disconnectedIcon;
    Engine::Ref<Engine::SceneObject> _chatActivatorContainer, _benchmarkContainer, _resetButtonContainer;
    Engine::Ref<Engine::SceneObject> _playServiceContainer, _achievementsContainer, _leaderboardsContainer;
};

}  // namespace Vantor::Cubora
