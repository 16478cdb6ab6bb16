/*
 * Shows one stack in a slot and turns each press into at most one report, a tap or a hold. A press
 * starts a routine that counts frame times; it reports a full hold by itself, while the click
 * after an earlier release reports a tap or a partial hold. Wear is followed through the stack's
 * event, so the slot must unsubscribe before it takes another stack. Dispose has to come before
 * pooling, because entering the pool drops only the callbacks and the press.
 */
#include "ui/inventory/slots/BaseItemViewer.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "ui/inventory/slots/SlotLook.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

void BaseItemViewer::Fields(Engine::FieldList& fields) {
    Selectable::Fields(fields);
    fields("icon", _icon).Optional("count", _count).Optional("countBackground", _countBackground);
    fields.Optional("holdProgressBar", _holdProgressBar);
    fields.Optional("durability", _durability).Optional("durabilityBackground", _durabilityBackground);
}

void BaseItemViewer::OnDisable() {
    Selectable::OnDisable();
    // Cleared separately because ResetHolding returns at once when no hold runs, as in an empty
    // slot; a flag left set would make the next press go unheard.
    _pointerDownRegistered = false;
    ResetHolding();
}

void BaseItemViewer::Initialize(ShownItem item, InteractionParams interactionParams) {
    // Must precede the change of _shown: the handler is removed through Stack(), which afterwards
    // names the new stack.
    StopFollowing();
    _params = std::move(interactionParams);
    _shown = std::move(item);
    _icon->SetEnabled(Item() != nullptr);
    if (Item()) SlotLook::ShowIcon(*_icon, *Item(), SlotLook::IsEnchanted(*Item()));
    UpdateDurability();
    if (Stack() && CanShowDurability()) Stack()->OnDurabilityChange.Add(this, &BaseItemViewer::OnDurabilityChanged);
}

void BaseItemViewer::StopFollowing() {
    if (Stack()) Stack()->OnDurabilityChange.Remove(this, &BaseItemViewer::OnDurabilityChanged);
}

void BaseItemViewer::Dispose() {
    StopFollowing();
    SetActiveDurabilityProgressBar(false);
}

void BaseItemViewer::ShowEmpty() {
    // The qualified call skips overrides, and it comes before _shown is cleared, while the old
    // stack can still be reached.
    BaseItemViewer::Dispose();
    _shown = {};
    _icon->SetEnabled(false);
    SetCountText("");
}

void BaseItemViewer::OnPutToPool() {
    DropParams();
    ResetHolding();
}

void BaseItemViewer::ReturnToPool() {
    IServiceLocator::Current().PoolManager()->Put(this);
}

void BaseItemViewer::ParkUnder(const Engine::Ref<Engine::SceneObject>& container) {
    GetTransform().SetParent(&container->GetTransform(), false);
}

void BaseItemViewer::UpdateDurability() {
    const bool shows = Item() && CanShowDurability() && SlotLook::IsWorn(*Item());
    SetActiveDurabilityProgressBar(shows);
    if (shows && _durability) SlotLook::ShowWear(*_durability, *Item());
}

void BaseItemViewer::SetActiveDurabilityProgressBar(bool active) {
    if (_durabilityBackground) _durabilityBackground->SetActive(active);
    if (_durability) _durability->GetObject().SetActive(active);
}

// A stack of 12 gives "12"; a single item, an empty slot or false gives an empty text, which also
// hides the label's background.
void BaseItemViewer::SetActiveCount(bool value) {
    SetCountText(value && Item() && Item()->StackCount() > 1 ? std::to_string(Item()->StackCount()) : "");
}

void BaseItemViewer::SetCountText(const std::string& text) {
    if (_count) _count->SetText(text);
    if (_countBackground) _countBackground->SetEnabled(!text.empty());
}

void BaseItemViewer::SetIcon(Engine::Ref<Engine::Sprite> sprite) {
    _icon->SetEnabled(true);
    _icon->SetSprite(std::move(sprite));
}

void BaseItemViewer::OnPointerDown(Engine::PointerEvent& event) {
    if (_pointerDownRegistered) return;
    Selectable::OnPointerDown(event);
    // Goes before the flag is set, since ResetHolding may clear it. The hold starts only if the
    // owner listens for it and there is an item.
    ResetHolding();
    _heldEventWasPublished = false;
    _pointerDownRegistered = true;
    if (_params.Held && Item()) _holdRoutine = StartRoutine(Hold());
}

Engine::Routine BaseItemViewer::Hold() {
    // One frame that hangs must not turn a tap into a hold.
    constexpr float LongestStep = 0.1f;
    while (_holdingTime <= SlotLook::HoldFillTime) {
        co_yield Engine::NextFrame;
        // A frame of 0.5 s adds only 0.1 to the delay. The bar starts to fill once the delay has
        // passed.
        _holdingDelayTime += std::min(Engine::Clock::Delta(), LongestStep);
        if (IsHoldRegistered()) {
            if (_holdProgressBar) _holdProgressBar->SetProgress(_holdingTime, SlotLook::HoldFillTime);
            _holdingTime += Engine::Clock::Delta();
        }
    }
    // Remembered so that the click on release isn't reported as a tap as well. The report comes
    // last because its callback may refill or pool this slot.
    _heldEventWasPublished = true;
    ResetHolding();
    ReportHeld(1);
}

// Through a copy of the callback: owners fill or pool the slot from within it.
void BaseItemViewer::ReportHeld(float fill) {
    if (const auto held = _params.Held; held && Item()) held(*this, Engine::Clamp01(fill));
}

bool BaseItemViewer::IsHoldRegistered() const {
    return _holdingDelayTime > SlotLook::HoldDelay;
}

void BaseItemViewer::OnPointerUp(Engine::PointerEvent& event) {
    Selectable::OnPointerUp(event);
    _pointerDownRegistered = false;
    // If a click follows on the same object, the hold times are left for OnPointerClick to read
    // and reset.
    const bool clickFollows = event.current && event.current == event.pressed;
    if (!clickFollows) ResetHolding();
}

void BaseItemViewer::OnPointerClick(Engine::PointerEvent&) {
    // Both values are read before ResetHolding sets them to zero. An empty slot has no hold, so
    // its click still reaches Clicked.
    const bool wasHeld = IsHoldRegistered();
    const float fill = _holdingTime;
    _pointerDownRegistered = false;
    ResetHolding();
    if (wasHeld) return ReportHeld(fill);
    if (_heldEventWasPublished) return;
    if (const auto clicked = _params.Clicked) clicked(*this);
    OnItemClicked(*this);
}

void BaseItemViewer::OnPointerExit(Engine::PointerEvent& event) {
    Selectable::OnPointerExit(event);
    _pointerDownRegistered = false;
    ResetHolding();
}

// The times grow only while the routine runs, so without one there is nothing to reset. The handle
// is emptied before the routine is stopped.
void BaseItemViewer::ResetHolding() {
    if (!_holdRoutine) return;
    StopRoutine(std::exchange(_holdRoutine, {}));
    if (_holdProgressBar) _holdProgressBar->ResetBar();
    _holdingDelayTime = _holdingTime = 0;
    _pointerDownRegistered = false;
}

}  // namespace Vantor::Cubora
