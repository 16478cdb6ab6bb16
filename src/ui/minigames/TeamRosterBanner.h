#pragma once
#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace Vantor::Cubora {

struct SpectatorData;
class TeammateBanner;

// Who plays in one team, and how many places it has. A tap unfolds the names.
class TeamRosterBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Init(uint8_t membersInTeam);
    // Marks the team of the local player.
    void ActivatePlayerTeam(bool playerTeam);
    bool PlayerTeam() const { return _playerTeam; }

    void Add(int64_t userId, const SpectatorData& spectatorData);
    void Remove(int64_t userId);
    void Clear();
    void UpdateNickname(int64_t userId, const std::string& nickname);
    bool ContainsUser(int64_t userId) const { return Find(userId) != nullptr; }
    void SelectTeam(bool state);

private:
    TeammateBanner* Find(int64_t userId) const;
    void UpdateCounter();

    Engine::Ref<Engine::Toggle> _teamToggle;
    Engine::Ref<Engine::SceneObject> _rosterContainer, _teamSelection, _teamFrame;
    Engine::Ref<Engine::Text> _teamCounterText;
    Engine::Ref<Engine::Transform> _bannersParent;
    bool _playerTeam = false;
    uint8_t _membersInTeam = 0;
    std::vector<Engine::Ref<TeammateBanner>> _teammates;  // in the order of their arrival
};

}  // namespace Vantor::Cubora
