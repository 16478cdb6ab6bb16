/*
 * Joins a furnace's slots to a filtered view of the backpack. FurnaceSlots knows which slot is
 * chosen; this panel asks it for the filter and for the target of each added item. The background
 * colour follows the furnace's burning state.
 */
#include "ui/containers/FurnacePanel.h"

#include <algorithm>

#include "crafting/CraftManager.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"
#include "tileentities/Furnace.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FurnacePanel);

void FurnacePanel::Fields(Engine::FieldList& fields) {
    ContainerPanel::Fields(fields);
    fields("background", _background)("inactive", _inactive)("active", _active);
    fields("furnaceViewer", _furnaceViewer)("furnaceSlots", _furnaceSlots);
}

void FurnacePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const FurnacePanelOptions& opened = Engine::Need(Options<FurnacePanelOptions>().get());
    _furnace = opened.Furnace;
    Attach(*opened.Player, _furnace, UIElement::FurnaceHeader);
    // Must come before the list opens, because Filter() asks the slots which one is chosen.
    _furnaceSlots->Show(_furnace, Player());
    _furnaceViewer->Open(Player().Backpack(), Moves([this](const Item& stack, int count) { AddItem(stack, count); }),
                         Filter());
    // A tap on a slot may change the choice, so the list is filtered again.
    _furnaceSlots->Clicked.Add(WhileOpen(), [this] { _furnaceViewer->UpdateViewers(Filter()); });
    _furnace->BurningStatusChanged.Add(WhileOpen(), [this](bool, Vector3i) { UpdateActivation(); });
    UpdateActivation();
}

void FurnacePanel::Close(bool bySystemButton) {
    _furnaceViewer->Close();
    _furnaceSlots->Hide();
    _furnace = nullptr;
    ContainerPanel::Close(bySystemButton);
}

bool FurnacePanel::IsIngredient(const Item& item) {
    return std::ranges::any_of(CraftManager::Instance().GetFurnaceRecipes(), [&](const auto& recipe) {
        // Only the first input of a recipe is compared, so each furnace recipe must have at least
        // one.
        return Stacks::AreAlike(*recipe->GetInputItems().front(), item);
    });
}

bool FurnacePanel::IsFuel(const Item& item) {
    return item.ItemId == ItemId::Bucket || item.BurningTime > 0;
}

void FurnacePanel::AddItem(const Item& source, int count) {
    const bool isIngredient = _furnaceSlots->IsIngredient();
    // Refused before anything is shown or moved. Fuel skips this test.
    if (isIngredient && !_furnace->IsSameProduct(source)) return;
    ShowDescription(source);
    const auto shown = _furnaceSlots->SelectedViewer().Item();
    // A filled slot accepts only its own kind under the same name, so a renamed item does not join
    // a plain stack. The description has been shown by then, but nothing moves.
    if (shown && !(Stacks::AreAlike(*shown, source) && shown->ItemName == source.ItemName)) return;
    isIngredient ? _furnace->AddIngredient(Player(), source, count) : _furnace->AddFuel(Player(), source, count);
    _furnaceSlots->Refill();
    _furnaceViewer->Refresh();
}

void FurnacePanel::UpdateActivation() {
    // Also called once from Open, since the event reports only later changes.
    _background->SetColor(_furnace->IsFurnaceActive() ? _active : _inactive);
}

}  // namespace Vantor::Cubora
