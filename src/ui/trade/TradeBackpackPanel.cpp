/*
 * Lists the player's stacks that the current trader gives or takes. Open subscribes to trader and
 * backpack and passes IsPartOfABargain as the filter of the item list; each relevant event runs
 * that filter again.
 */
#include "ui/trade/TradeBackpackPanel.h"

#include <algorithm>

#include "engine/resources/Assets.h"
#include "frame/panels/TradePanelOptions.h"
#include "items/Item.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TradeBackpackPanel);

void TradeBackpackPanel::Open(std::shared_ptr<const TradePanelOptions> options) {
    // Drops the subscriptions of an earlier opening, which would otherwise fire twice. The new
    // options must hold a trader, as TradePanel checks beforehand.
    Close();
    _options = std::move(options);
    Trader& trader = *_options->Trader();
    trader.BargainStateChanged.Add(this, [this](int, bool) { UpdateViewers(); });
    trader.TradeRefreshed.Add(this, [this](int) { UpdateViewers(); });
    trader.TraderTierIncreased.Add(this, [this] { UpdateViewers(); });

    Backpack& backpack = _options->PlayerController.Backpack();
    backpack.BackpackUpdated.Add(this, [this](const Backpack::Stack& item) {
        // A change to an item outside the offers cannot alter this list, so it is skipped.
        if (item && IsPartOfABargain(*item)) UpdateViewers();
    });
    _itemsPanel->Open(backpack, {}, [this](const Item& item) { return IsPartOfABargain(item); });
}

void TradeBackpackPanel::Close() {
    if (!_options) return;
    DropSubscriptions();
    _itemsPanel->Close();
    _options = nullptr;
}

bool TradeBackpackPanel::IsPartOfABargain(const Item& item) const {
    // The options can outlast the trader; without one nothing matches.
    return _options->Trader() && std::ranges::any_of(_options->Trader()->GetBargains(), [&](const Bargain* bargain) {
               return bargain->GeneratedObtain()->IsSameItem(item) || bargain->IsContributeItem(item);
           });
}

}  // namespace Vantor::Cubora
