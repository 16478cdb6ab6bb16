/*
 * Lists the members of one team and counts them against its places. Add takes a TeammateBanner
 * from the pool, Remove and Clear give it back, and _teammates holds those in use. Each of the
 * three ends in UpdateCounter, so the text follows the list. The toggle only folds the list and
 * changes no entry.
 */
#include "ui/minigames/TeamRosterBanner.h"

#include <fmt/format.h>

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "network/minigames/SpectatorData.h"
#include "ui/minigames/TeammateBanner.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TeamRosterBanner);

void TeamRosterBanner::Fields(Engine::FieldList& fields) {
    fields("teamToggle", _teamToggle)("rosterContainer", _rosterContainer)("teamSelection", _teamSelection);
    fields("teamFrame", _teamFrame)("teamCounterText", _teamCounterText)("bannersParent", _bannersParent);
}

void TeamRosterBanner::OnCreate() {
    _teamToggle->valueChanged.Add(this, &TeamRosterBanner::SelectTeam);
    // The handler serves later changes; the state the toggle starts with is applied here.
    SelectTeam(_teamToggle->IsOn());
}

void TeamRosterBanner::Init(uint8_t membersInTeam) {
    _membersInTeam = membersInTeam;
    UpdateCounter();
}

void TeamRosterBanner::ActivatePlayerTeam(bool playerTeam) {
    _playerTeam = playerTeam;
    _teamFrame->SetActive(playerTeam);
}

void TeamRosterBanner::SelectTeam(bool state) {
    _rosterContainer->SetActive(state);
    _teamSelection->SetActive(state);
}

void TeamRosterBanner::Add(int64_t userId, const SpectatorData& spectatorData) {
    // Without a banner from the pool the player isn't listed, and the count stays as it was.
    if (const Engine::Ref<TeammateBanner> banner = IServiceLocator::Current().PoolManager()->GetTeammateBanner()) {
        banner->Init(userId, spectatorData.NickName, spectatorData.IsPlayer);
        banner->GetTransform().SetParent(_bannersParent.Get(), false);
        _teammates.push_back(banner);
    }
    UpdateCounter();
}

void TeamRosterBanner::Remove(int64_t userId) {
    if (TeammateBanner* banner = Find(userId)) {
        // Leaves the list before it goes back to the pool, from where another roster may take it.
        std::erase(_teammates, Engine::Ref<TeammateBanner>(banner));
        banner->Dispose();
    }
    UpdateCounter();
}

void TeamRosterBanner::Clear() {
    // The member is emptied first, and the banners are given back from the old list.
    for (const auto& banner : std::exchange(_teammates, {}))
        if (banner) banner->Dispose();
    UpdateCounter();
}

void TeamRosterBanner::UpdateNickname(int64_t userId, const std::string& nickname) {
    if (TeammateBanner* banner = Find(userId)) banner->UpdateNickname(nickname);
}

TeammateBanner* TeamRosterBanner::Find(int64_t userId) const {
    const auto found = std::ranges::find_if(_teammates, [&](const auto& banner) { return banner->UserId == userId; });
    return found == _teammates.end() ? nullptr : found->Get();
}

void TeamRosterBanner::UpdateCounter() {
    // fmt prints a uint8_t as a number, so 3 entries and 4 places read 3/4.
    _teamCounterText->SetText(fmt::format("{}/{} ", _teammates.size(), _membersInTeam));
}

}  // namespace Vantor::Cubora
