#pragma once
#include "ui/Panel.h"
#include "ui/minigames/DistributorOffer.h"

namespace Vantor::Cubora {

// Raises a distributor by one tier, for some of what it hands out.
class UpgradeDistributorPanel : public Panel {
public:
    UpgradeDistributorPanel() : Panel(PanelType::UpgradeDistributorPanel, {PanelType::HotbarPanel}) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void Upgrade();
    void OnUpgraded(const Orbweave::DistributorData& data);

    DistributorOffer _offer;
    Engine::Ref<Engine::Button> _cancelButton;
};

}  // namespace Vantor::Cubora
