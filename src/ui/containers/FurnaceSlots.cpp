/*
 * Draws a furnace's ingredient, fuel and result, and turns taps on them into a choice or a
 * withdrawal. Show subscribes to the furnace through _following and Hide drops those
 * subscriptions, so the handlers can rely on _furnace in between. Most events end in Refill, which
 * rebuilds the slots from the furnace; the two progress events move only their bars.
 */
#include "ui/containers/FurnaceSlots.h"

#include "engine/core/SceneObject.h"
#include "items/Item.h"
#include "tileentities/Furnace.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FurnaceSelectableItemViewer);
REGISTER_COMPONENT(FurnaceSlots);

void FurnaceSelectableItemViewer::Fields(Engine::FieldList& fields) {
    TileEntitySelectableItemViewer::Fields(fields);
    fields("glow", _glow);
}

void FurnaceSelectableItemViewer::SetState(bool active) {
    _glow->SetActive(active);
}

void FurnaceSlots::Fields(Engine::FieldList& fields) {
    fields("ingredient", _ingredient)("fuel", _fuel)("result", _result);
    fields("burningProgressBar", _burningProgressBar)("cookingProgressBar", _cookingProgressBar);
    fields("bricks", _bricks)("fire", _fire);
}

void FurnaceSlots::Show(std::shared_ptr<Furnace> furnace, IPlayerController& player) {
    // Drops what an earlier Show had subscribed, so showing another furnace does not leave the old
    // one drawing here.
    _following.DropSubscriptions();
    _furnace = std::move(furnace);
    _player = &player;
    _burningProgressBar->Init(ProgressBar::ProgressBarType::Filled);
    _cookingProgressBar->Init(ProgressBar::ProgressBarType::TiledHorizontal);
    _furnace->OnBurning.Add(&_following, [this](float left) { _burningProgressBar->SetProgress(left, 1); });
    _furnace->OnCooking.Add(&_following, [this](float progress) { ShowCooking(progress); });
    // Takes arguments of whatever kind and number, so one handler fits events with different
    // signatures.
    const auto refill = [this](const auto&...) { Refill(); };
    _furnace->OnCook.Add(&_following, refill);
    _furnace->OnFuelUse.Add(&_following, refill);
    _furnace->BurningStatusChanged.Add(&_following, refill);
    _furnace->OnSlotChanged.Add(&_following, refill);

    _currentSelected = _ingredient;
    _currentSelected->Select();
    Refill();
    // The bars are set once by hand, as the events come only with the next progress.
    _burningProgressBar->SetProgress(_furnace->BurningProgress(), 1);
    _cookingProgressBar->SetProgress(_furnace->CookingProgress(), 1);
}

void FurnaceSlots::Hide() {
    // Dropped before the pointers are cleared, because Refill reads _furnace without a test.
    _following.DropSubscriptions();
    for (const auto& slot : {_ingredient, _fuel, _result}) slot->Dispose();
    _currentSelected = nullptr;
    _furnace = nullptr;
    _player = nullptr;
    _burningProgressBar->ResetBar();
    _cookingProgressBar->ResetBar();
}

void FurnaceSlots::Refill() {
    const bool burns = _furnace->IsFurnaceActive();
    const auto fill = [&](FurnaceSelectableItemViewer& slot, const Furnace::Stack& item) {
        slot.Initialize(item, [this](BaseItemViewer& viewer) { OnItemClicked(viewer); });
        slot.SetState(burns);
    };
    const Furnace::Stack& fuel = _furnace->Fuel();
    fill(*_ingredient, _furnace->Ingredient());
    // With no fuel, or a stack counted down to 0, the slot shows the additional fuel instead.
    fill(*_fuel, fuel && fuel->StackCount() > 0 ? fuel : _furnace->AdditionalFuel());
    fill(*_result, _furnace->Product());
    _bricks->SetActive(burns);
    _fire->SetActive(burns);
}

// The bar is empty again shortly before the item is done.
void FurnaceSlots::ShowCooking(float progress) {
    constexpr float AlmostDone = 0.95f;
    // At 0.9 the bar shows 0.9, at exactly AlmostDone it still shows the progress, and at 0.96 it
    // shows 0.
    _cookingProgressBar->SetProgress(progress > AlmostDone ? 0 : progress, 1);
}

void FurnaceSlots::OnItemClicked(BaseItemViewer& viewer) {
    if (&viewer == _result.Get()) {
        _furnace->TakeProduct(*_player);
        // The result is never the chosen slot, so the mark goes back to the former one. That is
        // null if taking the product closed the panel and ran Hide.
        if (_currentSelected) _currentSelected->Select();
    } else if (&viewer != _currentSelected.Get()) {
        // A first tap only chooses. A second tap on the same slot takes its contents, if it has
        // any.
        _currentSelected = &viewer == _fuel.Get() ? _fuel : _ingredient;
    } else if (viewer.Item()) {
        IsIngredient() ? _furnace->TakeIngredient(*_player) : _furnace->TakeFuel(*_player);
    }
    if (!_furnace) return;  // what was taken completed a quest, whose panel closed this one
    Refill();
    // Raised after the refill, so listeners that ask for the chosen slot find it already redrawn.
    Clicked.Raise();
}

}  // namespace Vantor::Cubora
