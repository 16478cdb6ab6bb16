/*
 * Keeps a list of pooled rows in step with a trader's offers and trades the selected one. Open
 * subscribes through _opening, fills the list and selects a row; trader events then add, remove or
 * refill rows by the id of the offer. Whatever may change the selection or the player's means ends
 * in DimTradeButton. Close remembers the selection, drops the subscriptions and returns the rows
 * to the pool.
 */
#include "ui/trade/TradeBargainsPanel.h"

#include "engine/resources/Assets.h"
#include "frame/panels/TradePanelOptions.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TradeBargainsPanel);

void TradeBargainsPanel::Fields(Engine::FieldList& fields) {
    fields("bargainsLayoutGroup", _bargainsLayoutGroup)("scrollRect", _scrollRect);
    fields("tradeButton", _tradeButton)("selectableGroup", _selectableGroup);
}

void TradeBargainsPanel::OnCreate() {
    _tradeButton->clicked.Add(this, &TradeBargainsPanel::Trade);
}

void TradeBargainsPanel::Open(std::shared_ptr<const TradePanelOptions> options) {
    // Must come before _options is replaced, as Close stores the selection together with the
    // options it belongs to.
    Close();
    _options = std::move(options);
    Trader* trader = _options->Trader();
    // Subscribed through _opening and not through this, so that Close can drop these without
    // losing the button's click from OnCreate.
    trader->TraderTierIncreased.Add(&_opening, [this] { AddMissingBargains(); });
    trader->BargainStateChanged.Add(&_opening, [this, trader](int id, bool active) {
        active ? AddBargain(trader->GetBargain(id)) : RemoveBargain(id);
    });
    trader->TradeRefreshed.Add(&_opening, [this, trader](int id) {
        if (BargainViewer* row = RowOf(id)) row->Initialize(*trader->GetBargain(id));
        DimTradeButton();
    });
    _options->PlayerController.Backpack().BackpackUpdated.Add(&_opening, [this](const auto&) { DimTradeButton(); });
    AddMissingBargains();
    SelectFirst();
    // The former selection counts only if the same options object is opened again and the offer
    // still has a row; otherwise the first row stays selected.
    BargainViewer* last = _lastOptions.lock() == _options ? RowOf(_lastSelected) : nullptr;
    if (last) last->Select();
}

void TradeBargainsPanel::Close() {
    _opening.DropSubscriptions();
    // A second Close finds no options and so leaves the remembered selection alone. That matters
    // because Open itself begins with Close.
    if (const BargainViewer* row = _options ? SelectedBargain() : nullptr) {
        _lastOptions = _options;
        _lastSelected = row->Id();
    }
    _options = nullptr;
    for (const auto& row : std::exchange(_bargainViewers, {}))
        if (row) IServiceLocator::Current().PoolManager()->Put(row.Get());
}

void TradeBargainsPanel::DimTradeButton() {
    const BargainViewer* row = SelectedBargain();
    Trader* trader = row ? _options->Trader() : nullptr;
    const Bargain* bargain = trader ? trader->GetBargain(row->Id()) : nullptr;
    // Dimmed without a selected row, without a trader, if the trader no longer has the offer, or
    // if the player cannot pay.
    _tradeButton->SetDimmed(!bargain || !Trader::CanPay(_options->PlayerController, *bargain));
}

void TradeBargainsPanel::Trade() {
    const BargainViewer* row = SelectedBargain();
    if (row && _options->Trader()) _options->Trader()->Trade(_options->PlayerController, row->Id());
}

BargainViewer* TradeBargainsPanel::SelectedBargain() const {
    for (const auto& row : _bargainViewers)
        if (row->IsSelected()) return row.Get();
    return nullptr;
}

BargainViewer* TradeBargainsPanel::RowOf(int id) const {
    for (const auto& row : _bargainViewers)
        if (row->Id() == id) return row.Get();
    return nullptr;
}

void TradeBargainsPanel::AddBargain(const Bargain* bargain) {
    // An offer may be announced both by its own event and by a new tier; the check by id keeps it
    // to one row.
    if (!bargain || RowOf(bargain->Id)) return;
    const auto row = IServiceLocator::Current().PoolManager()->GetBargainViewer();
    if (!row) return;
    row->Group = _selectableGroup;
    row->GetTransform().SetParent(_bargainsLayoutGroup.Get(), false);
    row->Initialize(*bargain);
    row->Selected.Add(&_opening, [this](ISelectable*) { DimTradeButton(); });
    _bargainViewers.push_back(row);
}

void TradeBargainsPanel::AddMissingBargains() {
    for (const Bargain* bargain : _options->Trader()->GetBargains()) AddBargain(bargain);
}

void TradeBargainsPanel::RemoveBargain(int id) {
    if (BargainViewer* gone = RowOf(id)) {
        // The row leaves the list before the pool resets it, so no search comes across a row that
        // is no longer in use.
        std::erase_if(_bargainViewers, [gone](const auto& row) { return row.Get() == gone; });
        IServiceLocator::Current().PoolManager()->Put(gone);
    }
    // Runs whichever row was removed, so the selection goes back to the first one.
    SelectFirst();
}

void TradeBargainsPanel::SelectFirst() {
    if (!_bargainViewers.empty()) _bargainViewers.front()->Select();
    // Needed besides Select, which raises nothing if the row was already selected and is not
    // called on an empty list.
    DimTradeButton();
    _scrollRect->SetVerticalPosition(1);
}

}  // namespace Vantor::Cubora
