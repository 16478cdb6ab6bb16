/*
 * Defines the slots of the crafting page: pooled viewers in the recipe list, cells of the pattern,
 * and the preview of the output. Each builds on BaseItemViewer and adds its own marks after the
 * base has filled the slot. As slots are reused, whatever one item changes must be set again for
 * the next or undone in Dispose.
 */
#include "ui/inventory/craft/CraftSlots.h"

#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(RecipeOutputItemViewer);
REGISTER_COMPONENT(CraftSlot);
REGISTER_COMPONENT(RecipeIngredientSlot);
REGISTER_COMPONENT(CraftOutputPreview);

constexpr float OutOfReachAlpha = 0.7f;

void RecipeOutputItemViewer::Initialize(const RecipeOutputInfo& outputInfo, InteractionParams interactionParams) {
    // First the plain item, then the count, so that the number of items that can be made is what
    // remains shown.
    Initialize(outputInfo.Recipe->GetOutputItem(), std::move(interactionParams));
    SetCountText(std::to_string(outputInfo.AvailableCount));
    // Set in both cases, because a reused viewer may still be faded from its last recipe.
    Icon().SetAlpha(outputInfo.AvailableCount > 0 ? 1 : OutOfReachAlpha);
}

void RecipeOutputItemViewer::OnPutToPool() {
    BaseItemViewer::OnPutToPool();
    ParkUnder(IServiceLocator::Current().WorldObjects()->RecipeOutputItemViewersContainer);
}

void CraftSlot::Dispose() {
    ShowEmpty();
    DropParams();
}

void RecipeIngredientSlot::Fields(Engine::FieldList& fields) {
    CraftSlot::Fields(fields);
    fields("ingredientNotAvailableMark", _ingredientNotAvailableMark);
}

void RecipeIngredientSlot::Dispose() {
    CraftSlot::Dispose();
    // An emptied cell must not keep the missing mark or the faded icon of its last ingredient.
    SetAvailability(true);
}

void RecipeIngredientSlot::SetAvailability(bool isAvailable) {
    _ingredientNotAvailableMark->SetEnabled(!isAvailable);
    Icon().SetAlpha(isAvailable ? 1 : OutOfReachAlpha);
}

void CraftOutputPreview::Fields(Engine::FieldList& fields) {
    CraftSlot::Fields(fields);
    fields("itemName", _itemName);
}

void CraftOutputPreview::Initialize(ShownItem item, InteractionParams interactionParams) {
    CraftSlot::Initialize(std::move(item), std::move(interactionParams));
    UpdateCount();
    // Read back from the slot because the parameter has been moved away; without an item the name
    // is blank.
    _itemName->SetText(Item() ? Capitals(Item()->GetDescription()) : "");
}

void CraftOutputPreview::Dispose() {
    CraftSlot::Dispose();
    _itemName->SetText("");
}

}  // namespace Vantor::Cubora
