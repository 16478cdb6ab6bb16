#include "ui/minigames/UpgradeDistributorPanel.h"

#include "player/IClientPlayerController.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(UpgradeDistributorPanel);

void UpgradeDistributorPanel::Fields(Engine::FieldList& fields) {
    _offer.Fields(fields);
    fields("cancelButton", _cancelButton);
}

void UpgradeDistributorPanel::OnCreate() {
    _offer.UpgradeButton->clicked.Add(this, &UpgradeDistributorPanel::Upgrade);
    _cancelButton->clicked.Add(this, [] { GoBack(); });
}

void UpgradeDistributorPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const auto given = Options<UpgradeDistributorPanelOptions>();
    if (!given) return;
    _offer.Show(given->DistributorData);
    _offer.Follow(given->DistributorData, Engine::Need(given->Player), WhileOpen());
}

void UpgradeDistributorPanel::Upgrade() {
    if (const auto given = Options<UpgradeDistributorPanelOptions>())
        Engine::Need(given->Player).InitializeDistributorUpgrade(given->DistributorData);
    GoBack();
}

}  // namespace Vantor::Cubora
