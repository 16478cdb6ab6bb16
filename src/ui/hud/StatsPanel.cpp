/*
 * Mirrors a player's stats in the HUD bars. Open draws the current values once and then
 * subscribes, so later changes arrive through the same handlers. Health, hunger and air go through
 * Show, which remembers the last value to decide whether the bar should react; armour is only
 * filled.
 */
#include "ui/hud/StatsPanel.h"

#include "frame/records/Constants.h"
#include "player/IPlayerStats.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(StatsPanel);

void StatsPanel::Fields(Engine::FieldList& fields) {
    fields("health", _health)("hunger", _hunger)("armour", _armour)("oxygen", _oxygen);
    fields("experienceBar", _experienceBar)("levelText", _levelText);
}

void StatsPanel::Open(IPlayerStats* playerStats) {
    if (!playerStats) return;
    GetObject().SetActive(true);
    // Opening again with the same stats only shows the panel, as the subscriptions are still in
    // place. Other stats replace the old ones.
    if (std::exchange(_playerStats, playerStats) == playerStats) return;
    IPlayerStats& stats = *playerStats;
    OnHungerChanged(stats.Hunger(), Constants::MaxHunger);
    OnHealthChanged(stats.Health(), Constants::MaxHealth);
    OnArmorChanged(stats.Armor(), Constants::MaxArmor);
    OnOxygenChanged(stats.Oxygen(), Constants::MaxOxygen);

    // Cuts the handlers off from the former stats, which would otherwise go on writing to these
    // bars.
    DropSubscriptions();
    stats.OnHealthChange.Add(this, &StatsPanel::OnHealthChanged);
    stats.OnHungerChange.Add(this, &StatsPanel::OnHungerChanged);
    stats.OnArmorChange.Add(this, &StatsPanel::OnArmorChanged);
    stats.OnOxygenChange.Add(this, &StatsPanel::OnOxygenChanged);
    stats.OnRestore.Add(this, &StatsPanel::OnRestore);
    // Holds the bar itself instead of the panel, and tests it at each call, so a change that
    // arrives after the bar is gone has no effect.
    auto showExperience = [bar = _experienceBar](const Exp& exp) {
        if (bar) bar->SetFillAmount(exp.LevelExperience() / exp.ExpToLvlUp());
    };
    auto showLevel = [label = _levelText](int level) {
        if (label) label->SetText(std::to_string(level));
    };
    showExperience(stats.Experience());
    showLevel(stats.Level());
    stats.OnExperienceChange().SubscribeOnChange(showExperience);
    stats.OnLevelChange().SubscribeOnChange(showLevel);
}

// The first step down from a full bar is quiet, unless it goes straight to the limit.
void StatsPanel::Show(StatBar& bar, float& shown, float current, int max) {
    bar.Fill(current / float(max));
    const float before = std::exchange(shown, current);
    const bool low = current <= LIMIT_VALUE;
    // With a max of 20: 20 to 18 is quiet, 18 to 17 twitches, 17 to 4 starts the throb, and 4 to 6
    // ends it with a twitch.
    if (low || (before != current && before != float(max))) bar.React(low);
}

void StatsPanel::OnHealthChanged(float current, int max) {
    Show(*_health, _currentHealth, current, max);
    if (current > 0) return;
    // Must follow Show, which has just set the health bar throbbing, since 0 is below the limit. A
    // dead player gets no warnings.
    for (const auto& bar : {_health, _hunger, _oxygen}) bar->SetLimit(false);
}

void StatsPanel::OnHungerChanged(int current, int max) {
    Show(*_hunger, _currentHunger, float(current), max);
}

void StatsPanel::OnArmorChanged(int current, int max) {
    // Without armour the bar is hidden, not drawn empty.
    _armour->GetObject().SetActive(current != 0);
    _armour->Fill(float(current) / float(max));
}

void StatsPanel::OnOxygenChanged(int current, int max) {
    // Air matters only once some is missing, so a full bar is hidden.
    _oxygen->GetObject().SetActive(current != max);
    Show(*_oxygen, _currentOxygen, float(current), max);
}

void StatsPanel::OnRestore() {
    // Only the pictures are filled; the remembered values stay until the next change event.
    _health->Fill(1);
    _hunger->Fill(1);
}

}  // namespace Vantor::Cubora
