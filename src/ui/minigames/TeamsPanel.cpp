/*
 * Keeps a roster for each team up to date from the multiplayer manager's events. Players enter
 * through AddSpectator, which finds the roster by team, and leave through RemoveSpectator, which
 * finds it by user id. _teams holds the rosters used so far and grows in GetRosterPanel; clearing
 * empties their lists but keeps the entries. The waiting sign also serves as the memory of whether
 * the game's start is still to come.
 */
#include "ui/minigames/TeamsPanel.h"

#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "network/minigames/MinigameManager.h"
#include "network/minigames/SpectatorData.h"
#include "network/p2p/INetworkContainer.h"
#include "ui/menu/Menus.h"
#include "ui/minigames/TeamRosterBanner.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TeamsPanel);

// A mode that isn't listed here starts without a pop-up.
static const std::map<MultiplayerType, UIElement> RulesOf = {
    {MultiplayerType::EggWars, UIElement::EggWarsInfo},
    {MultiplayerType::BedWars, UIElement::BedWarsInfo},
    {MultiplayerType::SnowballFight, UIElement::SnowballFightInfo}};

void TeamsPanel::OnCreate() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.EjectedGame().Subscribe(this, [this] {
        DropSubscriptions();
        ClearRosters();
    });
    BaseMultiplayerModeManager* manager = locator.Network()->MultiplayerManager();
    // Connections are followed for any multiplayer mode; what comes after the cast below needs a
    // minigame.
    if (!manager) return;
    manager->PlayerConnected.Add(this, &TeamsPanel::OnPlayerConnected);
    manager->SpectatorConnected.Add(this, &TeamsPanel::AddSpectator);
    manager->SpectatorDisconnected.Add(this, &TeamsPanel::RemoveSpectator);
    manager->Reconnect.Add(this, &TeamsPanel::OnReconnect);
    auto* minigame = dynamic_cast<MinigameManager*>(manager);
    if (!minigame) return;
    // Hidden at once when the game is already running, which also keeps BeginGame from showing the
    // rules.
    _waiting->SetActive(!minigame->IsMinigameInProgress());
    minigame->MinigameStateChanged.Add(this, [this](WorldState state) {
        if (state == WorldState::InGame) BeginGame();
    });
    minigame->RoomInitialized.Add(this, &TeamsPanel::OnRoomInitialized);
    minigame->SpectatorStateChanged.Add(this, [this](int64_t userId, bool active) {
        if (!active) RemoveSpectator(userId);
    });
    minigame->SpectatorNameChanged.Add(this, [this](int64_t userId, const std::string& nickname) {
        if (TeamRosterBanner* roster = GetRosterPanel(userId)) roster->UpdateNickname(userId, nickname);
    });
}

void TeamsPanel::OnRoomInitialized(uint8_t roomSize, uint8_t teamsCount) {
    if (teamsCount == 0) return;  // older servers don't tell
    // Whole division: 16 places in 4 teams give 4 each, and 10 in 4 give 2. The value is kept for
    // rosters that come into use later.
    _membersInTeam = roomSize / teamsCount;
    for (const auto& [team, roster] : _teams) roster->Init(_membersInTeam);
}

void TeamsPanel::OnPlayerConnected(int64_t userId, const std::string& nickname, Orbweave::Team team) {
    AddSpectator(userId, {.NickName = nickname, .Team = team, .Active = true, .IsPlayer = true});
    // Runs after AddSpectator, which may have just put the player's roster into _teams. Going
    // through all of them also takes the mark off a former team.
    for (const auto& [of, roster] : _teams) roster->ActivatePlayerTeam(of == team);
}

void TeamsPanel::OnReconnect(const std::map<int64_t, SpectatorData>& spectators) {
    // The new list replaces the old one whole, so players who left in the meantime don't linger.
    ClearRosters();
    for (const auto& [userId, spectatorData] : spectators) AddSpectator(userId, spectatorData);
}

// The server greets a player again after each reconnect, perhaps in another team.
void TeamsPanel::AddSpectator(int64_t userId, const SpectatorData& spectatorData) {
    // Searches by id in all rosters, so a player who changed teams leaves the old list, and one
    // who is greeted twice is listed once.
    RemoveSpectator(userId);
    if (TeamRosterBanner* roster = GetRosterPanel(spectatorData.Team)) roster->Add(userId, spectatorData);
}

void TeamsPanel::RemoveSpectator(int64_t userId) {
    if (TeamRosterBanner* roster = GetRosterPanel(userId)) roster->Remove(userId);
}

// Tells what the game is about. A player who comes back has been told.
void TeamsPanel::BeginGame() {
    if (!_waiting->ActiveSelf()) return;
    _waiting->SetActive(false);
    const auto rules = RulesOf.find(IServiceLocator::Current().GameData()->WorldData.MultiplayerType);
    if (rules != RulesOf.end()) Menus::ShowPopUp(rules->second);
}

void TeamsPanel::ClearRosters() {
    for (const auto& [team, roster] : _teams) roster->Clear();
}

TeamRosterBanner* TeamsPanel::GetRosterPanel(Orbweave::Team team) {
    // Team_1 is at index 0. A team value of 0 wraps round to the largest size_t and fails the
    // range check, as does a team beyond the last roster.
    const size_t index = size_t(team) - 1;
    if (index >= _teamRosters.size()) return nullptr;
    const auto [entry, isNew] = _teams.try_emplace(team, _teamRosters[index]);
    TeamRosterBanner& roster = *entry->second;
    // try_emplace tells whether the team is new, so a roster is set up only once and later calls
    // leave its mark alone.
    if (isNew) {
        roster.Init(_membersInTeam);
        roster.ActivatePlayerTeam(false);
        roster.GetObject().SetActive(true);
    }
    return &roster;
}

TeamRosterBanner* TeamsPanel::GetRosterPanel(int64_t userId) const {
    for (const auto& [team, roster] : _teams)
        if (roster->ContainsUser(userId)) return roster.Get();
    return nullptr;
}

}  // namespace Vantor::Cubora
