/*
 * Runs the HUD button of a season's event. Init ties it to a player, fills in icon and item count,
 * and shows it; from then on changes in the backpack refresh the count. Enabling the object starts
 * the countdown, and the end of the game undoes the binding, so that a later Init can start again.
 */
#include "ui/hud/SeasonEventsTradeButton.h"

#include <fmt/format.h>

#include "common/ResourceManager.h"
#include "engine/core/Engine.h"
#include "entities/catalogue/humans/SeasonTraders.h"
#include "frame/events/Signal.h"
#include "frame/panels/TradePanelOptions.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "services/season/SeasonEventsController.h"
#include "shared/util/Ticks.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SeasonEventsTradeButton);

void SeasonEventsTradeButton::Fields(Engine::FieldList& fields) {
    fields("button", _button)("image", _image)("itemsCount", _itemsCount)("endEventTimer", _endEventTimer);
}

void SeasonEventsTradeButton::Init(IClientPlayerController& player) {
    IServiceLocator& locator = IServiceLocator::Current();
    const Item* item = locator.SeasonEvents()->ActiveItem();
    // A second call while bound would subscribe every handler twice. Without an active item there
    // is nothing to show.
    if (_player || !item) return;
    _player = &player;
    _eventEndDate = locator.SeasonEvents()->EventEndDate();
    _image->SetSprite(locator.ResourceManager()->GetItemIcon(item->ItemId, item->DecorId));

    _button->clicked.Add(this, &SeasonEventsTradeButton::OpenTrader);
    auto& backpack = player.Backpack();
    // One handler serves all three events, since it counts afresh from the backpack and ignores
    // what changed.
    for (auto* change : {&backpack.ItemAdded, &backpack.ItemRemoved, &backpack.ItemUpdated}) {
        change->Add(this, [this](const auto&) { CountItems(); });
    }
    locator.EjectedGame().Subscribe(this, &SeasonEventsTradeButton::OnGameEjected);
    CountItems();
    // Comes after _eventEndDate is set, because activation leads to OnEnable, whose routine reads
    // that date.
    GetObject().SetActive(true);
}

void SeasonEventsTradeButton::OnGameEjected() {
    DropSubscriptions();
    // Init returns early while this is set, so it must be cleared before the button can be bound
    // again.
    _player = nullptr;
    GetObject().SetActive(false);
}

void SeasonEventsTradeButton::CountItems() {
    const Item& gathered = *IServiceLocator::Current().SeasonEvents()->ActiveItem();
    _itemsCount->SetText(std::to_string(_player->Backpack().GetItemCount(gathered.ItemId, gathered.DecorId, true)));
}

void SeasonEventsTradeButton::OpenTrader() {
    EventTraderBrains* trader = IServiceLocator::Current().SeasonEvents()->EventTrader();
    // There may be no trader at the moment; the click then does nothing.
    if (trader)
        UIManager::Instance().Show(PanelType::TradePanel, std::make_shared<TradePanelOptions>(*_player, *trader));
}

void SeasonEventsTradeButton::OnEnable() {
    StartRoutine(UpdateTimeLeft());
}

// Days, hours and minutes.
Engine::Routine SeasonEventsTradeButton::UpdateTimeLeft() {
    // The clock is read once per start of the routine, then each wait counts one second off. With
    // 93784 seconds left, minutes is 1563 and hours 26, which shows as 01:02:03; the odd seconds
    // are dropped. An event already over leaves the text as it is.
    for (int64_t seconds = (_eventEndDate - Engine::Clock::UtcTicks()) / TicksPerSecond; seconds > 0; seconds--) {
        const int64_t minutes = seconds / 60, hours = minutes / 60;
        _endEventTimer->SetText(fmt::format("{:02}:{:02}:{:02}", hours / 24, hours % 24, minutes % 60));
        co_yield Engine::Seconds{1};
    }
}

}  // namespace Vantor::Cubora
