#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "shared/types/Team.h"
#include "ui/minigames/DistributorOffer.h"
#include "ui/widgets/FlyingSpriteController.h"
#include "ui/windows/BaseWindow.h"

// Windows of the minigames that their owners show themselves. They only tell what was pressed.

namespace Vantor::Cubora {

// The same as the UpgradeDistributorPanel.
class MinigameDistributorUpgradeWindow : public BaseWindow {
public:
    Engine::Event<const Orbweave::DistributorData&> UpgradeClicked;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    using BaseWindow::Show;
    void Show(IClientPlayerController& player, const Orbweave::DistributorData& data);
    void Hide() override;

private:
    DistributorOffer _offer;
    Engine::Ref<Engine::Button> _cancelButton;
    Orbweave::DistributorData _distributorData;
    Engine::Subscriber _whileShown;
};

// Tells that the player is out, and why.
class MinigameDeathWindow : public BaseWindow {
public:
    Engine::Event<> OnMainMenuClick, WatchClicked;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    using BaseWindow::Show;
    // `team` destroyed the egg or bed.
    void Show(Orbweave::Team team, bool hideWatchButton);

private:
    Engine::Ref<Engine::Button> _watchButton, _quitButton;
    Engine::Ref<Engine::Text> _text;
};

// Hands over a reward, with coins that fly across the screen.
class MinigameReceiveCoins : public BaseWindow {
public:
    Engine::Event<> OnQuitButtonClick;  // the last coin has arrived

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    using BaseWindow::Show;
    // With 0 none fly.
    void Show(int flyingCoinAmount);
    void Hide() override;

private:
    void Collect();

    Engine::Ref<Engine::Button> _collectButton;
    Engine::Ref<Engine::Transform> _startingPoint, _finishingPoint;
    FlyingSpritesSettings _flyingCoinsSettings;
    FlyingSpriteController _flyingSpriteController;
    bool _coinsFly = false;
};

}  // namespace Vantor::Cubora
