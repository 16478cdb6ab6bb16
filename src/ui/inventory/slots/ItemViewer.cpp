/*
 * Shows a stack in a grid slot, follows its count and wear through events, and sorts presses into
 * taps, holds and drags. A press starts a timer routine that raises the hold event when the bar is
 * full; an earlier release decides by the time gathered so far. Each press has a fresh cancel
 * handler, and once that is cancelled neither the timer nor the release reports anything. Disposal
 * clears the listeners and display settings, so the next user of the pooled slot must set them
 * again.
 */
#include "ui/inventory/slots/ItemViewer.h"

#include "engine/core/Engine.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "ui/inventory/slots/SlotLook.h"
#include "ui/widgets/ProgressBar.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemViewer);
REGISTER_COMPONENT(CreativeItemViewer);

void ItemViewer::Fields(Engine::FieldList& fields) {
    Selectable::Fields(fields);
    fields("icon", _icon)("descriptionText", _descriptionText)("holdFill", _holdFill)("durability", _durability);
    fields.Optional("background", _background).Optional("descriptionTextBackground", _descriptionTextBackground);
}

void ItemViewer::Init(ShownItem item) {
    StopFollowing();
    // Without an item the old picture stays, but its stack is no longer followed, as StopFollowing
    // has already run.
    if (item.Item) {
        Shown = std::move(item);
        SlotLook::ShowIcon(*_icon, *Item(), SlotLook::IsMagic(*Item()));
        _icon->SetEnabled(true);
        if (Stack()) {
            Stack()->OnDurabilityChange.Add(this, [this](Cubora::Item&) { UpdateDurability(true); });
            Stack()->OnStackCountChanged.Add(this, [this](Cubora::Item& stack) { SetCount(stack.StackCount()); });
        }
        SetCount(Item()->StackCount());
        _durability->Init(ProgressBar::ProgressBarType::TiledHorizontal);
        UpdateDurability(true);
    }
    if (_enableBackground) EnableBackground(true);
    IsDragging = false;
    // Each Init allows holds again, so DisableLongClick has to be called after it.
    LongClickEnabled = true;
    _holdFill->Init(ProgressBar::ProgressBarType::TiledVertical);
}

// Removes by owner, because the handlers are lambdas and can't be named again for removal.
void ItemViewer::StopFollowing() {
    if (!Stack()) return;
    Stack()->OnDurabilityChange.RemoveAllOf(this);
    Stack()->OnStackCountChanged.RemoveAllOf(this);
}

void ItemViewer::Remove() {
    _icon->SetEnabled(false);
    _icon->SetColor(Engine::Color::White);
    ShowText("");
    // Before Shown is cleared, or the stack could no longer be reached to unsubscribe.
    StopFollowing();
    Shown = {};
    UpdateDurability(false);
    ResetHold();
}

void ItemViewer::Dispose() {
    _showCount = true;
    _canBeFilled = false;
    StopFollowing();
    _icon->SetColor(Engine::Color::White);
    EnableBackground(false);
    GetObject().SetActive(false);
    // Without world objects the slot keeps its present parent and still goes to the pool.
    const WorldObjects* objects = IServiceLocator::Current().WorldObjects();
    ReturnToPool(objects ? objects->ItemViewersContainer : nullptr);
}

void ItemViewer::ReturnToPool(const Engine::Ref<Engine::SceneObject>& container) {
    OnItemClickEvent.Clear();
    OnHoldFinishedEvent.Clear();
    if (container) GetTransform().SetParent(&container->GetTransform(), false);
    if (IPoolManager* pools = IServiceLocator::Current().PoolManager()) pools->Put(this);
}

// A count of 12 shows "12" and 0 shows "0", but 1 stays blank unless showOne is set. With counts
// switched off the text is blank, yet _count is still updated.
void ItemViewer::SetCount(int count, bool showOne) {
    _count = count;
    ShowText(_showCount && (count != 1 || showOne) ? std::to_string(count) : "");
}

void ItemViewer::ShowText(const std::string& text) {
    _descriptionText->SetText(text);
    if (_descriptionTextBackground) _descriptionTextBackground->SetActive(!text.empty());
}

void ItemViewer::ShowCount(bool show) {
    _showCount = show;
    if (Item()) SetCount(Item()->StackCount());
}

void ItemViewer::UpdateDurability(bool display) {
    const bool shows = display && Item() && SlotLook::IsWorn(*Item());
    _durability->GetObject().SetActive(shows);
    if (shows) SlotLook::ShowWear(*_durability, *Item());
}

void ItemViewer::EnableBackground(bool enable) {
    _enableBackground = enable;
    if (_background) _background->SetAlpha(enable ? 1 : 0);
}

void ItemViewer::OnPointerDown(Engine::PointerEvent& event) {
    Selectable::OnPointerDown(event);
    // ResetHold cancels the current handler, so the fresh one must come after it; the other way
    // round, this press would count as cancelled and its release would be ignored.
    ResetHold();
    _cancelHandler = {};
    _pressTime = Engine::Clock::Now();
    // Without a timer _holdTime stays 0, so the release counts as a tap, even on an empty slot.
    if (LongClickEnabled && Item()) _holdTimer = StartRoutine(HoldTimer());
}

bool ItemViewer::IsPastHoldDelay() const {
    return Engine::Clock::Now() - _pressTime > SlotLook::HoldDelay;
}

Engine::Routine ItemViewer::HoldTimer() {
    while (!_cancelHandler.Canceled) {
        if (IsPastHoldDelay()) {
            _holdTime += Engine::Clock::Delta();
            if (_canBeFilled) _holdFill->SetProgress(_holdTime, SlotLook::HoldFillTime);
        }
        if (_holdTime >= SlotLook::HoldFillTime) {
            // Cancels the press before listeners hear of it, so the later release doesn't report a
            // second time.
            ResetHold();
            OnHoldFinishedEvent.RaiseEvent(this, 1);
            co_return;
        }
        co_yield Engine::NextFrame;
    }
}

void ItemViewer::OnPointerUp(Engine::PointerEvent& event) {
    Selectable::OnPointerUp(event);
    // OnBeginDrag also cancels the press, so a release after a drag is ignored even if OnEndDrag
    // has already cleared IsDragging.
    if (IsDragging || _cancelHandler.Canceled) return;
    // Read before ResetHold sets it to 0. It is still 0 if the release came before the hold delay
    // had passed.
    const float fill = _holdTime;
    ResetHold();
    // Not by the clock: where frames take long, a click would count as held.
    if (fill == 0) return OnItemClickEvent.RaiseEvent(this);
    OnHoldFinishedEvent.RaiseEvent(this, fill);
}

void ItemViewer::OnBeginDrag(Engine::PointerEvent&) {
    IsDragging = true;
    ResetHold();
}

void ItemViewer::ResetHold() {
    _cancelHandler.Cancel();
    if (_holdTimer) StopRoutine(std::exchange(_holdTimer, {}));
    _holdTime = 0;
    _holdFill->ResetBar();
}

// Doesn't call the base: no stack is followed and no count shown, and a missing item hides the
// icon. Shown is set last because the move empties the parameter.
void CreativeItemViewer::Init(ShownItem item) {
    Icon().SetEnabled(item.Item != nullptr);
    if (item.Item) SlotLook::ShowIcon(Icon(), *item.Item, SlotLook::IsMagic(*item.Item));
    Shown = std::move(item);
    IsDragging = false;
    DisableLongClick();
}

// Nothing was subscribed in Init, so there is no stack to stop following here.
void CreativeItemViewer::Dispose() {
    const WorldObjects* objects = IServiceLocator::Current().WorldObjects();
    ReturnToPool(objects ? objects->CreativeItemViewersContainer : nullptr);
}

}  // namespace Vantor::Cubora
