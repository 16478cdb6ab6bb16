/*
 * Shows a brewing stand's four slots and moves items between them and the backpack. The chosen
 * slot, _currentSelected, decides both which items the list offers and where a tapped item goes.
 * The stand's events redraw the slots and bars while the panel is open.
 */
#include "ui/containers/BrewingStandPanel.h"

#include <algorithm>

#include "crafting/CraftManager.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BrewingStandPanel);

void BrewingStandPanel::Fields(Engine::FieldList& fields) {
    ContainerPanel::Fields(fields);
    fields("brewingViewer", _brewingViewer)("progressBars", _progressBars);
    // The order must follow the values of BrewingSlot, which are cast to and from indices of this
    // array.
    fields("leftSlot", _slots[0])("middleSlot", _slots[1])("rightSlot", _slots[2])("ingredientSlot", _slots[3]);
}

void BrewingStandPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const BrewingStandOptions& opened = Engine::Need(Options<BrewingStandOptions>().get());
    _brewingStand = opened.BrewingStand;
    Attach(*opened.Player, _brewingStand, UIElement::BrewingHeader);
    _brewingStand->BrewingTimeChange.Add(WhileOpen(), [this] { UpdateProgressbars(); });
    _brewingStand->BrewingFinished.Add(WhileOpen(), [this] { UpdateSlots(); });
    _brewingStand->UpdateSlots.Add(WhileOpen(), [this] { UpdateSlots(); });
    _brewingViewer->Open(Player().Backpack(), Moves([this](const Item& stack, int count) { AddItem(stack, count); }),
                         IsBottleComponent);
    // Each opening starts at the left bottle, to agree with the bottle filter just given to the
    // list.
    _currentSelected = BrewingSlot::LeftBottle;
    Viewer(_currentSelected).Select();
    UpdateSlots();
}

void BrewingStandPanel::Close(bool bySystemButton) {
    // The pointer is emptied in the same step, so a repeated Close does not call the stand again.
    if (const auto stand = std::exchange(_brewingStand, nullptr)) stand->SetAdditionalData();
    for (const auto& slot : _slots) slot->Dispose();
    _brewingViewer->Close();
    ContainerPanel::Close(bySystemButton);
}

bool BrewingStandPanel::IsBottleComponent(const Item& item) {
    return std::ranges::any_of(CraftManager::Instance().Potions(),
                               [&](const auto& bottle) { return bottle->IsSameItem(item); });
}

bool BrewingStandPanel::IsIngredient(const Item& item) {
    return std::ranges::any_of(CraftManager::Instance().PotionIngridients(),
                               [&](const auto& ingredient) { return ingredient->IsSameItem(item); });
}

void BrewingStandPanel::OnSlotSelected(BrewingSlot slot) {
    if (const auto& item = _brewingStand->At(slot)) ShowDescription(*item);
    // The exchange yields the former slot. Going from LeftBottle to Ingredient they differ, so
    // only the list changes; a second tap on Ingredient finds them equal and goes on to take the
    // contents.
    if (std::exchange(_currentSelected, slot) != slot)
        return _brewingViewer->UpdateViewers(slot == BrewingSlot::Ingredient ? IsIngredient : IsBottleComponent);
    _brewingStand->Take(slot, &Player());
    UpdateSlots();
}

void BrewingStandPanel::AddItem(const Item& source, int count) {
    ShowDescription(source);
    _brewingStand->Add(_currentSelected, &Player(), source, count);
    UpdateSlots();
}

void BrewingStandPanel::UpdateSlots() {
    for (size_t i = 0; i < _slots.size(); i++) {
        const auto slot = static_cast<BrewingSlot>(i);
        // The slot is captured by value, since the callback outlives this loop.
        Viewer(slot).Initialize(_brewingStand->At(slot), [this, slot](BaseItemViewer&) { OnSlotSelected(slot); });
    }
    UpdateProgressbars();
}

void BrewingStandPanel::UpdateProgressbars() {
    const float progress = float(_brewingStand->BrewingTick()) / BrewingStand::TickToBrew;
    // A quarter of TickToBrew fills the bars to 0.25. At the full count progress is 1 and they
    // show empty, not full.
    for (const auto& bar : _progressBars) bar->SetFillAmount(progress < 1 ? progress : 0);
}

}  // namespace Vantor::Cubora
