#pragma once

#include <memory>

#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

struct TradePanelOptions;

// Those of the player's stacks that play a part in one of the trader's offers.
class TradeBackpackPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("itemsPanel", _itemsPanel); }

    void Open(std::shared_ptr<const TradePanelOptions> options);
    void Close();

private:
    bool IsPartOfABargain(const Item& item) const;
    void UpdateViewers() { _itemsPanel->UpdateViewers(); }

    Engine::Ref<SurvivalItemsPanel> _itemsPanel;
    std::shared_ptr<const TradePanelOptions> _options;
};

}  // namespace Vantor::Cubora
