/*
 * Ranks the players of a finished minigame and shows a banner for each, with the player's own
 * result in large beside them. Open does this in one pass: it sorts a copy of the results, first
 * shows a lost game as the own result, and replaces that when the player's entry turns up. Only
 * then is the reward reported, while the coin balance is asked from the server in either case. The
 * exit button asks to leave the world.
 */
#include "ui/minigames/MinigameResultsPanel.h"

#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/chat/ForeignText.h"
#include "network/webapi/RestApiClient.h"
#include "player/CoinsController.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinigameResultsPlayerBanner);
REGISTER_COMPONENT(MinigameResultsPanel);

// Has to agree with GetCupColor, which has colours for places 1 to 3 only; a higher limit would
// show white cups.
constexpr int LastPlaceWithCup = 3;

// --- The ranking

void MinigameResultsPlayerBanner::Fields(Engine::FieldList& fields) {
    fields("placeNumber", _placeNumber)("placeCup", _placeCup)("nicknameText", _nicknameText);
    fields("reward", _reward)("rewardCount", _rewardCount)("resultOutline", _resultOutline);
    fields("winnerOutline", _winnerOutline)("loserOutline", _loserOutline);
}

void MinigameResultsPlayerBanner::Show(const Orbweave::PlayerResultData& data, int position, bool isPlayer) {
    _resultOutline->SetSprite(data.IsWinner ? _winnerOutline : _loserOutline);
    // The outline marks the player's own banner among the others; its sprite tells whether the
    // game was won.
    _resultOutline->SetEnabled(isPlayer);
    _placeCup->SetColor(MinigameResultsPanel::GetCupColor(position));
    _placeCup->SetEnabled(position <= LastPlaceWithCup);
    _placeNumber->SetText(std::to_string(position));
    _nicknameText->SetText(ForeignText(data.NickName, LongestNickname));
    // A reward of 0 hides the whole block, so the number written next is not seen.
    _reward->SetActive(data.Reward > 0);
    _rewardCount->SetText(std::to_string(data.Reward));
}

// --- The panel

Engine::Color MinigameResultsPanel::GetCupColor(int place) {
    switch (place) {
        case 1: return Engine::Color32(255, 200, 0);
        case 2: return Engine::Color32(204, 204, 204);
        case 3: return Engine::Color32(253, 122, 74);
        // Reached from place 4 on, where the callers hide the cup anyway.
        default: return Engine::Color::White;
    }
}

Engine::Color MinigameResultsPanel::GetStripColor(int place, bool winner) {
    // Losing outweighs the place: a loser in second place gets this colour and not the silver of
    // the cup. Winners from place 4 on have a colour of their own, since the white of GetCupColor
    // is no strip colour.
    if (!winner) return Engine::Color32(196, 0, 255);
    return place <= LastPlaceWithCup ? GetCupColor(place) : Engine::Color(Engine::Color32(234, 0, 39));
}

void MinigameResultsPanel::Fields(Engine::FieldList& fields) {
    fields("exitButton", _exitButton)("grid", _players.Parent)("playerBannerTemplate", _players.Template);
    fields("background", _background)("leftStrip", _leftStrip)("rightStrip", _rightStrip)("cup", _cup);
    fields("placeText", _placeText)("rewardText", _rewardText)("statusText", _statusText);
    fields("winnerBackgroundColor", _winnerBackgroundColor)("loserBackgroundColor", _loserBackgroundColor);
}

void MinigameResultsPanel::OnCreate() {
    _exitButton->clicked.Add(this, [] { IServiceLocator::Current().LeaveWorldRequest(); });
}

void MinigameResultsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    // Comes before the check of the options, so that banners of an earlier game are gone even if
    // there is nothing to show.
    _players.Clear();
    const auto game = Options<MinigameResultsPanelOptions>();
    if (!game) return;
    // A copy, so the order in the options stays as it was received.
    std::vector results = game->PlayerResultDatas;
    // Pairs compare the victory first and the reward second, both descending. A winner with 10, a
    // loser with 50 and a winner with 30 become winner 30, winner 10, loser 50. Equal pairs keep
    // their received order.
    std::ranges::stable_sort(results, std::greater(), [](const Orbweave::PlayerResultData& result) {
        return std::pair(result.IsWinner, result.Reward);
    });
    // Whom the server left out has lost.
    ShowOwnResult({}, int(results.size()) + 1);
    // Places simply count on, so equal results still get different ones. The default shown before
    // used the place after the last, such as 5 for 4 results.
    for (int place = 1; const Orbweave::PlayerResultData& result : results) {
        const bool isPlayer = result.UserId == game->PlayerId;
        _players.Add().Show(result, place, isPlayer);
        if (isPlayer) {
            ShowOwnResult(result, place);
            ReportReward(result.Reward);
        }
        place++;
    }
    // Stands outside the loop, so the balance is refreshed also for a player who is not in the
    // results.
    RequestCoins();
}

void MinigameResultsPanel::ShowOwnResult(const Orbweave::PlayerResultData& result, int place) {
    _background->SetColor(result.IsWinner ? _winnerBackgroundColor : _loserBackgroundColor);
    _statusText->SetText(Localized(result.IsWinner ? UIElement::Victory : UIElement::Defeat));
    _placeText->SetText(std::to_string(place));
    _rewardText->SetText(std::to_string(result.Reward));
    _cup->SetEnabled(place <= LastPlaceWithCup);
    _cup->SetColor(GetCupColor(place));
    for (const auto& strip : {_leftStrip, _rightStrip}) strip->SetColor(GetStripColor(place, result.IsWinner));
}

void MinigameResultsPanel::ReportReward(int reward) {
    RewardSource source = RewardSource::Undefined;
    // Reads the kind of game from the current world, so this has to run before that world is left.
    const MultiplayerType type = IServiceLocator::Current().GameData()->WorldData.MultiplayerType;
    switch (type) {
        case MultiplayerType::BedWars: source = RewardSource::BedWars; break;
        case MultiplayerType::EggWars: source = RewardSource::EggWars; break;
        case MultiplayerType::SnowballFight: source = RewardSource::SnowballFight; break;
        // An unlisted kind is only logged; the reward is still reported, with an undefined source.
        default: DebugVantor::Log("RewardType " + ToString(type) + " is not handled!");
    }
    FirebaseAnalyticsController::Instance().SendRewardCollect("Coins", source, reward);
}

void MinigameResultsPanel::RequestCoins() {
    auto sync = [](int, const CoinsViewModel& balance) {
        // The answer may come after the world has been left, so the lambda captures nothing of the
        // panel and checks both the locator and the controller.
        const auto purse = IServiceLocator::Instance() ? IServiceLocator::Current().CoinsController() : nullptr;
        if (purse) purse->SyncCoinsAmount(balance);
    };
    RestApiClient::Instance().RequestCoins(sync, nullptr);
}

}  // namespace Vantor::Cubora
