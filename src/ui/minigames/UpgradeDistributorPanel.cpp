/*
 * Offers the next tier of a distributor and passes the player's consent on. The options hold the
 * distributor's data: Open shows it, OnUpgraded replaces it when the same distributor changes, and
 * Upgrade sends what is there at the time of the click. Both buttons lead back.
 */
#include "ui/minigames/UpgradeDistributorPanel.h"

#include "frame/services/IServiceLocator.h"
#include "network/minigames/EggWarsManager.h"
#include "network/p2p/INetworkContainer.h"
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
    // Only an EggWarsManager reports upgrades; in other modes the offer is shown without this
    // event.
    if (auto* game = dynamic_cast<EggWarsManager*>(IServiceLocator::Current().Network()->MultiplayerManager()))
        game->DistributorUpgraded.Add(WhileOpen(), [this](const auto& data) { OnUpgraded(data); });
}

// A mate was faster: what is offered now is the next tier.
void UpgradeDistributorPanel::OnUpgraded(const Orbweave::DistributorData& data) {
    const auto given = Options<UpgradeDistributorPanelOptions>();
    // The event may concern any distributor, and the position tells whether it is the one on
    // offer.
    if (!given || given->DistributorData.Position != data.Position) return;
    // Written into the shared options, so that Upgrade reads the new tier too and not the one
    // first shown.
    given->DistributorData = data;
    Open(given);
}

void UpgradeDistributorPanel::Upgrade() {
    if (const auto given = Options<UpgradeDistributorPanelOptions>())
        Engine::Need(given->Player).InitializeDistributorUpgrade(given->DistributorData);
    GoBack();
}

}  // namespace Vantor::Cubora
