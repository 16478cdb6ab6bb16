/*
 * Fills the settings page that shows the player's public key, the version, the chat switch and the
 * game service buttons. Each opening and each reset runs OpenInternal, which reads the current
 * state afresh; after that, connection events alone switch the service buttons. Moving the chat
 * switch stores nothing by itself: turning it on leads through the age check and then the
 * password, turning it off through a question about setting a password. Most of these paths end in
 * BindChatSwitch, which sets the switch back to what is stored, so a refused change undoes itself
 * on screen.
 */
#include "ui/menu/settings/NetworkSettingsSubPanel.h"

#include "engine/graphics/Sprite.h"
#include "frame/records/BuildSettings.h"
#include "frame/records/FixedConstants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/Localized.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/UserData.h"
#include "services/GameServices.h"
#include "tools/benchmark/BenchmarkController.h"
#include "ui/PasswordCheckerOptions.h"
#include "ui/menu/Menus.h"
#include "ui/menu/SetAgePanelOptions.h"
#include "ui/menu/chatlock/ChatPassword.h"
#include "ui/menu/chatlock/SetAgePanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NetworkSettingsSubPanel);

void NetworkSettingsSubPanel::Fields(Engine::FieldList& fields) {
    SettingsSubPanel::Fields(fields);
    fields("publicKey", _publicKey).Optional("version", _version);
    fields("chatActivator", _chatActivator)("chatActivatorContainer", _chatActivatorContainer);
    fields("benchmarkButton", _benchmarkButton)("benchmarkContainer", _benchmarkContainer);
    fields("resetButton", _resetButton)("resetButtonContainer", _resetButtonContainer);
    fields("loginButton", _loginButton)("logoutButton", _logoutButton)("playServiceContainer", _playServiceContainer);
    fields("playServiceIcon", _playServiceIcon)("connectedIcon", _connectedIcon)("disconnectedIcon", _disconnectedIcon);
    fields("achievementsButton", _achievementsButton)("achievementsContainer", _achievementsContainer);
    fields("leaderboardsButton", _leaderboardsButton)("leaderboardsContainer", _leaderboardsContainer);
}

void NetworkSettingsSubPanel::OnCreate() {
    // The page is filled again after the reset, since its texts and the chat switch would
    // otherwise go on showing the values from before it.
    _resetButton->clicked.Add(this, [this] {
        IServiceLocator::Current().ResetGameSettings();
        OpenInternal();
    });
    _benchmarkButton->clicked.Add(this,
                                  [] { IServiceLocator::Current().Network()->BenchmarkController()->RunBenchmark(); });
    _loginButton->clicked.Add(this, [] { GameServices::Instance().SignIn(); });
    _logoutButton->clicked.Add(this, [] { GameServices::Instance().SignOut(); });
    _achievementsButton->clicked.Add(this, [] { GameServices::Instance().AchievementsController().Show(); });
    _leaderboardsButton->clicked.Add(this, [] { GameServices::Instance().LeaderboardController().Show(); });
}

void NetworkSettingsSubPanel::Open(PanelOptionsPtr options) {
    SettingsSubPanel::Open(std::move(options));
    // Subscribed here and not in OpenInternal, which runs again on a reset and would add a second
    // listener within one opening.
    GameServices::Instance().OnConnect.Add(WhileOpen(), [this](bool on) { OnGameServiceConnectChanged(on); });
    OpenInternal();
}

void NetworkSettingsSubPanel::OpenInternal() {
    const IServiceLocator& locator = IServiceLocator::Current();
    const std::string id = UserData::Instance().PlayerPublicKey();
    // A player without a key yet gets a line of text in its place.
    _publicKey->SetText(id.empty() ? Localized(UIElement::NoAccountYet) : id);
    const bool isPhone = GameServices::Instance().IsAvailable();
    if (_version)
        _version->SetText(BuildSettings::Instance().FormattedVersion(isPhone ? Constants::PROVIDER : Provider::PC));
    BindChatSwitch();
    _benchmarkContainer->SetActive(false);
    _resetButtonContainer->SetActive(!locator.GameInjected());
    // The chat switch is hidden only when the game is injected and the player is not in a
    // multiplayer world.
    _chatActivatorContainer->SetActive(!locator.GameInjected() || locator.InMultiplayerWorld());
    _playServiceContainer->SetActive(GameServices::Instance().IsAvailable());
    // The event tells only of later changes, so the present state is passed in by hand to set the
    // buttons and the icon.
    OnGameServiceConnectChanged(GameServices::Instance().Authenticated());
}

void NetworkSettingsSubPanel::OnGameServiceConnectChanged(bool connected) {
    _achievementsContainer->SetActive(connected);
    _leaderboardsContainer->SetActive(connected);
    Menus::SetShown(*_loginButton, !connected);
    Menus::SetShown(*_logoutButton, connected);
    _playServiceIcon->SetSprite(connected ? _connectedIcon : _disconnectedIcon);
}

// --- The chat

static bool IsOldEnoughToChat() {
    return PrefsManager::I().PlayerAge.Get() >= SetAgePanel::EnableChatAge;
}

void NetworkSettingsSubPanel::BindChatSwitch() {
    // This runs many times in one opening, so the old listener goes first; otherwise a third call
    // would leave three, and one tap would open three panels. The value is set silently, as it is
    // no choice of the player.
    _chatActivator->valueChanged.RemoveAllOf(this);
    _chatActivator->SetValueSilently(PrefsManager::I().ChatStatus.Get());
    _chatActivator->valueChanged.Add(this, &NetworkSettingsSubPanel::OnChatActivatorSelected);
}

void NetworkSettingsSubPanel::OnChatActivatorSelected(float value) {
    // Anything but 1 counts as switching off. The stored status is still on at this point and
    // changes only with the answer to the dialog.
    if (value != 1) return OfferPassword();
    IsOldEnoughToChat() ? AllowChat() : AskForAge();
}

void NetworkSettingsSubPanel::AskForAge() {
    auto options = std::make_shared<SetAgePanelOptions>();
    options->MessageText = Localized(UIElement::PlayerAge);
    options->OkButtonText = Localized(UIElement::ConfirmButton);
    options->CanChangeChatStatus = true;
    options->OkButtonAction = [self = Engine::Ref(this)] {
        // The age panel is left first, because AllowChat may show the password panel next. The age
        // is then read again: old enough goes on to AllowChat, too young puts the switch back.
        GoBack();
        IsOldEnoughToChat() ? self->AllowChat() : self->BindChatSwitch();
    };
    UIManager::Instance().Show(PanelType::SetAgePanel, std::move(options));
}

void NetworkSettingsSubPanel::AllowChat() {
    // With a password set, nothing is stored here, and the outcome is left to the password panel.
    if (ChatPassword::IsSet()) return AskForPassword();
    Settings().SetChatStatus(true);
    BindChatSwitch();
}

// That panel decides the chat's state itself.
void NetworkSettingsSubPanel::AskForPassword() {
    auto options = std::make_shared<PasswordCheckerOptions>();
    options->Slider = _chatActivator;
    options->OnCloseAction = [self = Engine::Ref(this)] {
        // However the password panel was left, the switch is read again from the settings. The
        // page may be gone by then, hence the check.
        if (self) self->BindChatSwitch();
    };
    UIManager::Instance().Show(PanelType::PasswordCheckerPanel, std::move(options));
}

void NetworkSettingsSubPanel::OfferPassword() {
    const Engine::Ref self(this);
    auto options = std::make_shared<TwoButtonPanelOptions>();
    options->MessageText = Localized(UIElement::PasswordMessage);
    options->OkButtonText = Localized(UIElement::YesButton);
    options->OkButtonAction = [self] { self->AskForPassword(); };
    options->CancelButtonText = Localized(UIElement::No);
    // Declining a password turns the chat off without one, so a later switch-on passes AllowChat
    // with no password asked. The rebinding comes last because it shows the stored status.
    options->CancelButtonAction = [self] {
        ChatPassword::Delete();
        Settings().SetChatStatus(false);
        self->BindChatSwitch();
    };
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(options));
}

}  // namespace Vantor::Cubora
