#pragma once
#include <map>
#include <vector>

#include "shared/types/Team.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct SpectatorData;
class TeamRosterBanner;

// The teams of a minigame with their players. The lists stay current while the panel is closed.
class TeamsPanel : public Panel {
public:
    TeamsPanel() : Panel(PanelType::TeamsPanel) {}

    void Fields(Engine::FieldList& fields) override { fields("teamRosters", _teamRosters)("waiting", _waiting); }
    void OnCreate() override;

private:
    void OnPlayerConnected(int64_t userId, const std::string& nickname, Orbweave::Team team);
    void OnReconnect(const std::map<int64_t, SpectatorData>& spectators);
    void OnRoomInitialized(uint8_t roomSize, uint8_t teamsCount);
    void AddSpectator(int64_t userId, const SpectatorData& spectatorData);
    void RemoveSpectator(int64_t userId);
    void ClearRosters();
    void BeginGame();

    // Shown from its first use on; null for players without a team.
    TeamRosterBanner* GetRosterPanel(Orbweave::Team team);
    TeamRosterBanner* GetRosterPanel(int64_t userId) const;

    Engine::Ref<Engine::SceneObject> _waiting;                // for further players
    std::vector<Engine::Ref<TeamRosterBanner>> _teamRosters;  // of Team_1 and so on
    std::map<Orbweave::Team, Engine::Ref<TeamRosterBanner>> _teams;
    uint8_t _membersInTeam = 4;  // until the server tells the room's size
};

}  // namespace Vantor::Cubora
