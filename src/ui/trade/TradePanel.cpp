/*
 * Ties a backpack list and an offer list to one trader for the length of a trade. Open marks
 * trader and player as trading and subscribes to what should end it; Close takes the marks back
 * and closes both lists. The trader may vanish at any time, so it is fetched from the options and
 * checked again where it is needed later.
 */
#include "ui/trade/TradePanel.h"

#include "engine/resources/Assets.h"
#include "frame/panels/TradePanelOptions.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "player/IPlayerController.h"
#include "shared/util/EnumNames.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TradePanel);

void TradePanel::Fields(Engine::FieldList& fields) {
    fields("tradeBackpackPanel", _tradeBackpackPanel)("tradeBargainsPanel", _tradeBargainsPanel);
    fields("headerText", _headerText);
}

void TradePanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    const auto trade = Options<TradePanelOptions>();
    // _trade stays null here, so the next OnUpdate leaves the panel.
    if (!trade || !trade->Trader()) return;
    _trade = trade;
    Trader& trader = *trade->Trader();
    trader.IsTrading = trade->PlayerController.IsTrading = true;
    // Looks for a text whose enum name equals that of the trader's id, and falls back to the
    // general Trade.
    _headerText->SetText(Localized(ParseEnum<UIElement>(NameOf(trader.Id())).value_or(UIElement::Trade)));

    trader.Damaged.Add(WhileOpen(), [] { GoBack(); });
    // Only noted here; the particles wait until Close.
    trader.TraderTierIncreased.Add(WhileOpen(), [this] { _lvlIncreased = true; });
    trader.VoxelPositionChanged.Add(WhileOpen(), [this](Vector3i cell) {
        // Both sides are squared distances, which saves the root.
        if (Vector3i::SqrDistance(_trade->PlayerController.CurrentPosWorld(), cell) >
            Trader::SquareDistanceForButtonAppearance)
            GoBack();
    });
    _tradeBackpackPanel->Open(trade);
    _tradeBargainsPanel->Open(trade);
}

void TradePanel::OnUpdate() {
    if (IsOpen() && !(_trade && _trade->Trader())) GoBack();
}

void TradePanel::Close(bool bySystemButton) {
    const bool celebrates = std::exchange(_lvlIncreased, false);
    const IServiceLocator& locator = IServiceLocator::Current();
    // The exchange makes a second Close skip this part. Without a local player the controller
    // behind the reference is not touched.
    if (const auto trade = std::exchange(_trade, nullptr); trade && locator.LocalPlayer()) {
        trade->PlayerController.IsTrading = false;
        if (Trader* trader = trade->Trader()) {
            trader->IsTrading = false;
            if (celebrates) locator.ParticleManager()->ShowTraderLvlup(trader->Position());
        }
    }
    _tradeBackpackPanel->Close();
    _tradeBargainsPanel->Close();
    Panel::Close(bySystemButton);
}

}  // namespace Vantor::Cubora
