/*
 * Declares the end screen of a minigame and the banner it repeats for each ranked player. The
 * panel owns the banners and fills them when it opens; a banner stores no result, it only writes
 * what Show is given into its widgets.
 */
#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"
#include "ui/widgets/ViewList.h"

namespace Vantor::Orbweave {
// A declaration is enough here, since the type is used only by reference; code that reads its
// members needs the full definition.
struct PlayerResultData;
}

namespace Vantor::Cubora {

// One player's place in the ranking.
class MinigameResultsPlayerBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    // The position counts from 1, and isPlayer is true for the one banner of the player at this
    // device.
    void Show(const Orbweave::PlayerResultData& data, int position, bool isPlayer);

private:
    Engine::Ref<Engine::Text> _placeNumber, _nicknameText, _rewardCount;
    Engine::Ref<Engine::Image> _placeCup, _resultOutline;
    Engine::Ref<Engine::SceneObject> _reward;
    Engine::Ref<Engine::Sprite> _winnerOutline, _loserOutline;
};

// How a minigame ended. It leads back to the menu.
class MinigameResultsPanel : public Panel {
public:
    MinigameResultsPanel() : Panel(PanelType::MinigameResultsPanel) {}

    // Static and public, because the banners use it too without knowing their panel.
    static Engine::Color GetCupColor(int place);
    static Engine::Color GetStripColor(int place, bool winner);

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void ShowOwnResult(const Orbweave::PlayerResultData& result, int place);
    static void ReportReward(int reward);
    static void RequestCoins();

    Engine::Ref<Engine::Button> _exitButton;
    ViewList<MinigameResultsPlayerBanner> _players;
    Engine::Ref<Engine::Image> _background, _leftStrip, _rightStrip, _cup;
    Engine::Ref<Engine::Text> _placeText, _rewardText, _statusText;
    Engine::Color _winnerBackgroundColor, _loserBackgroundColor;
};

}  // namespace Vantor::Cubora
