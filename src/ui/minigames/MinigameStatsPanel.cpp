/*
 * Shows health and armour in a minigame. OnCreate ties ShowHealth and ShowArmor to the minigame
 * manager's events, so the bars follow them whether or not Open is called. Open decides only what
 * is visible, by the state in its options.
 */
#include "ui/minigames/MinigameStatsPanel.h"

#include <fmt/format.h>

#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "network/minigames/MinigameManager.h"
#include "network/p2p/INetworkContainer.h"
#include "ui/hud/HudOptions.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinigameStatsPanel);

void MinigameStatsPanel::Fields(Engine::FieldList& fields) {
    fields("canvas", _canvas)("statsContainer", _statsContainer)("healthContainer", _healthContainer);
    fields("armourContainer", _armourContainer)("healthBar", _healthBar)("armourBar", _armourBar);
}

void MinigameStatsPanel::OnCreate() {
    IServiceLocator& locator = IServiceLocator::Current();
    _healthBar->Init(ProgressBar::ProgressBarType::TiledHorizontal);
    // Empties and hides the armour bar until a value arrives. The max of 1 keeps the division in
    // ShowArmor away from zero.
    ShowArmor(0, 1);
    locator.EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
    // The cast gives null without a manager as well as for one of another kind; no values are
    // followed then.
    auto* minigame = dynamic_cast<MinigameManager*>(locator.Network()->MultiplayerManager());
    if (!minigame) return;
    minigame->HealthChanged.Add(this, &MinigameStatsPanel::ShowHealth);
    minigame->ArmorChanged.Add(this, &MinigameStatsPanel::ShowArmor);
}

void MinigameStatsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const auto given = Options<MinigameStatsPanelOptions>();
    if (!given) return;
    // Canvas and container are switched apart: Stats after Hide activates the container, but the
    // canvas stays off until Show.
    switch (given->State) {
        case MinigameStatsState::Show: return _canvas->SetEnabled(true);
        case MinigameStatsState::Hide: return _canvas->SetEnabled(false);
        case MinigameStatsState::Empty: return _statsContainer->SetActive(false);
        case MinigameStatsState::Stats: return _statsContainer->SetActive(true);
    }
}

void MinigameStatsPanel::ShowHealth(float current, float max) {
    _healthBar->SetProgress(current, max);
    _healthBar->UpdateText(fmt::format("{}/{}", current, max));
    _healthContainer->SetActive(current != 0);
    if (current == 0) _armourContainer->SetActive(false);
}

void MinigameStatsPanel::ShowArmor(int current, int max) {
    _armourContainer->SetActive(current != 0);
    // The casts keep the fraction: 5 of 20 fills 0.25, where whole numbers would give 0.
    _armourBar->SetFillAmount(float(current) / float(max));
}

}  // namespace Vantor::Cubora
