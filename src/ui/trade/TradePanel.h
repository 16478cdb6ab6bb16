#pragma once

#include "engine/ui/Text.h"
#include "ui/Panel.h"
#include "ui/trade/TradeBackpackPanel.h"
#include "ui/trade/TradeBargainsPanel.h"

namespace Vantor::Cubora {

// Trading with one trader; it closes when that is hurt, walks off or is gone.
class TradePanel : public Panel {
public:
    TradePanel() : Panel(PanelType::TradePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnUpdate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    Engine::Ref<TradeBackpackPanel> _tradeBackpackPanel;
    Engine::Ref<TradeBargainsPanel> _tradeBargainsPanel;
    Engine::Ref<Engine::Text> _headerText;
    // Null while it shows no trader.
    std::shared_ptr<const TradePanelOptions> _trade;
    bool _lvlIncreased = false;
};

}  // namespace Vantor::Cubora
