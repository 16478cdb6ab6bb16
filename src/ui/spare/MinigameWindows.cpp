/*
 * Runs three minigame windows: an offer to upgrade a distributor, a notice of being out, and a
 * reward with flying coins. Each owner calls a Show with its data, which prepares the buttons and
 * texts and then opens the window. Presses come back as events, and the owner decides what follows
 * from them.
 */
#include "ui/spare/MinigameWindows.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/minigames/Teams.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinigameDistributorUpgradeWindow);
REGISTER_COMPONENT(MinigameDeathWindow);
REGISTER_COMPONENT(MinigameReceiveCoins);

// --- Upgrading a distributor

void MinigameDistributorUpgradeWindow::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    _offer.Fields(fields);
    fields("cancelButton", _cancelButton);
}

void MinigameDistributorUpgradeWindow::OnCreate() {
    BaseWindow::OnCreate();
    _offer.UpgradeButton->clicked.Add(this, [this] {
        // Hands over the data stored by the last Show, before Hide closes the window.
        UpgradeClicked.Raise(_distributorData);
        Hide();
    });
    _cancelButton->clicked.Add(this, [this] { Hide(); });
}

void MinigameDistributorUpgradeWindow::Show(IClientPlayerController& player, const Orbweave::DistributorData& data) {
    const bool canUpgrade = DistributorOffer::CanUpgrade(data);
    _distributorData = data;
    // A second Show without a Hide between them would otherwise keep following the earlier
    // distributor as well.
    _whileShown.DropSubscriptions();
    _offer.Show(data);
    _offer.Follow(data, player, &_whileShown);
    // Cancel shows beside a possible upgrade; otherwise the back button takes its place, if the
    // window has one.
    _cancelButton->GetObject().SetActive(canUpgrade);
    if (BackButton) BackButton->GetObject().SetActive(!canUpgrade);
    Show();
}

void MinigameDistributorUpgradeWindow::Hide() {
    _whileShown.DropSubscriptions();
    BaseWindow::Hide();
}

// --- Being out

void MinigameDeathWindow::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("watchButton", _watchButton)("quitButton", _quitButton)("text", _text);
}

void MinigameDeathWindow::OnCreate() {
    BaseWindow::OnCreate();
    _watchButton->clicked.Add(this, [this] {
        WatchClicked.Raise();
        Hide();
    });
    // Unlike watching, quitting does not hide the window here; that is left to whoever listens.
    _quitButton->clicked.Add(this, [this] { OnMainMenuClick.Raise(); });
}

void MinigameDeathWindow::Show(Orbweave::Team team, bool hideWatchButton) {
    _watchButton->GetObject().SetActive(!hideWatchButton);
    // The team is named only for a bed or an egg. A type not listed here keeps whatever text was
    // there before.
    switch (IServiceLocator::Current().GameData()->WorldData.MultiplayerType) {
        case MultiplayerType::BedWars:
            _text->SetText(Localized(UIElement::BedWasDestroyedMessage, Utils::ToTeamName(team)));
            break;
        case MultiplayerType::EggWars:
            _text->SetText(Localized(UIElement::EggWasDestroyedMessage, Utils::ToTeamName(team)));
            break;
        case MultiplayerType::SnowballFight: _text->SetText(Localized(UIElement::DeathMessage)); break;
        default: break;
    }
    Show();
}

// --- Coins

void MinigameReceiveCoins::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("collectButton", _collectButton)("startingPoint", _startingPoint)("finishingPoint", _finishingPoint);
    fields("flyingCoinsSettings", _flyingCoinsSettings);
}

void MinigameReceiveCoins::OnCreate() {
    BaseWindow::OnCreate();
    _collectButton->clicked.Add(this, &MinigameReceiveCoins::Collect);
    // A flight that completes after the window has closed must not report a quit.
    _flyingSpriteController.OnComplete.Add(this, [this] {
        if (IsOpen()) OnQuitButtonClick.Raise();
    });
}

void MinigameReceiveCoins::Show(int flyingCoinAmount) {
    // Only zero or not matters: 5 and 50 both let coins fly, and the number is not passed on.
    _coinsFly = flyingCoinAmount != 0;
    _collectButton->SetInteractable(true);
    Show();
}

void MinigameReceiveCoins::Hide() {
    // Closing comes first, so that if FinishFly completes the flight, the handler in OnCreate
    // finds the window closed and raises nothing.
    BaseWindow::Hide();
    _flyingSpriteController.FinishFly();
}

void MinigameReceiveCoins::Collect() {
    // Without coins there is no flight to wait for, so the quit is reported at once.
    if (!_coinsFly) return OnQuitButtonClick.Raise();
    // Stays off until the next Show, so a second press cannot release the coins twice.
    _collectButton->SetInteractable(false);
    _flyingSpriteController.ReleaseSprites(Engine::Need(GetTransform().Parent()), *_startingPoint, *_finishingPoint,
                                           _flyingCoinsSettings);
}

}  // namespace Vantor::Cubora
