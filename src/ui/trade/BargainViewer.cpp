/*
 * Shows one offer of a trader as a pooled row with the goods to give and the goods to get.
 * Selecting the row passes the state on to its item viewers, whose images then catch the pointer,
 * so a first tap selects the row and a later one on an item shows its description. A row goes
 * through OnGetFromPool, Initialize and, at the end, OnPutToPool, which strips it of its listeners
 * and group.
 */
#include "ui/trade/BargainViewer.h"

#include "engine/resources/Assets.h"
#include "entities/catalogue/trading/Bargain.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "ui/UIManager.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BargainItemViewer);
REGISTER_COMPONENT(BargainViewer);

void BargainItemViewer::Fields(Engine::FieldList& fields) {
    SelectableItemViewer::Fields(fields);
    fields("raycastImage", _raycastImage);
}

void BargainItemViewer::Initialize(ShownItem item, InteractionParams interactionParams) {
    SelectableItemViewer::Initialize(std::move(item), std::move(interactionParams));
    UpdateCount();
    // Initialize also runs on a row that is already selected, when its goods change, so this
    // follows the current state instead of assuming false.
    _raycastImage->SetCatchesPointer(IsSelected());
}

void BargainItemViewer::Select() {
    SelectableItemViewer::Select();
    _raycastImage->SetCatchesPointer(true);
}

void BargainItemViewer::Deselect() {
    SelectableItemViewer::Deselect();
    _raycastImage->SetCatchesPointer(false);
}

// --- The row

void BargainViewer::Fields(Engine::FieldList& fields) {
    fields("contributeViewers", _contributeViewers)("obtainViewer", _obtainViewer);
    fields("deselectedBackground", _deselectedBackground)("selectedBackground", _selectedBackground);
}

void BargainViewer::OnGetFromPool() {
    GetObject().SetActive(true);
    // Initialize switches on only as many viewers as the offer has goods; the rest stay hidden
    // from here.
    for (const auto& viewer : _contributeViewers) viewer->GetObject().SetActive(false);
}

void BargainViewer::OnPutToPool() {
    Deselect();
    // The next panel to use the row must not reach the listeners or the group of the last one.
    Selected.Clear();
    Group = nullptr;
    GetObject().SetActive(false);
    GetTransform().SetParent(&IServiceLocator::Current().WorldObjects()->TradeBannersContainer->GetTransform(), false);
}

void BargainViewer::Initialize(const Bargain& bargain) {
    const BaseItemViewer::InteractionParams describe{
        .Clicked = [](BaseItemViewer& viewer) { UIManager::Instance().ShowAlert(viewer.Item()->GetDescription()); }};
    _id = bargain.Id;
    _obtainViewer->Initialize(bargain.GeneratedObtain(), describe);
    for (size_t i = 0; i < bargain.GeneratedContribute().size(); i++) {
        // The checked access throws if an offer has more goods than the row has viewers, so the
        // plain index below is in range.
        _contributeViewers.at(i)->GetObject().SetActive(true);
        _contributeViewers[i]->Initialize(bargain.GeneratedContribute()[i], describe);
    }
}

void BargainViewer::Select() {
    // Selecting a selected row raises no second event.
    if (IsSelected()) return;
    ShowSelected(true);
    // The state is set first, then the group is told, then the listeners. TradeBargainsPanel
    // answers Selected by looking for the first selected row, so a former selection has to be
    // cleared by then.
    if (Group) Group->OnSelected(this);
    Selected.Raise(this);
}

void BargainViewer::Deselect() {
    if (IsSelected()) ShowSelected(false);
}

void BargainViewer::ShowSelected(bool selected) {
    SetIsSelected(selected);
    auto follow = [selected](SelectableItemViewer& viewer) { selected ? viewer.Select() : viewer.Deselect(); };
    for (const auto& viewer : _contributeViewers) follow(*viewer);
    follow(*_obtainViewer);
    _selectedBackground->SetEnabled(selected);
    _deselectedBackground->SetEnabled(!selected);
}

}  // namespace Vantor::Cubora
