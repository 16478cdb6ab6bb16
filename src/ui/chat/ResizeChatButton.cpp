/*
 * Lets the player drag the chat box to a new size, kept within limits set by the button and the
 * container. A press notes the distance between pointer and size, and dragging applies it. While
 * held, the player's gameplay input is off.
 */
#include "ui/chat/ResizeChatButton.h"

#include "player/IClientPlayerController.h"
#include "player/avatar/IInputController.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ResizeChatButton);

using Engine::Vector2;

void ResizeChatButton::OnCreate() {
    // An advertisement takes from the room.
    UIManager::Instance().ParentSizeChanged.Add(this,
                                                [this](Engine::RectTransform&) { ChangeSize(_chatRect->Size()); });
}

void ResizeChatButton::OnDisable() {
    // A button hidden in mid-drag may get no pointer-up, so the input is given back here.
    Hold(false);
}

Engine::RectTransform& ResizeChatButton::Container() const {
    return dynamic_cast<Engine::RectTransform&>(*_chatRect->Parent());
}

void ResizeChatButton::ChangeSize(Vector2 size) {
    constexpr float RoomBelow = 200;
    const Vector2 least = GetRectTransform()->Size() * 2, room = Container().Size();
    const Vector2 most{room.x * 2 / 3, room.y - RoomBelow + _chatRect->AnchoredPosition().y};
    // The least size wins over the most. With a button of 40 by 40, a container of 900 by 600 and
    // the box at y -50, the limits are 80 by 80 and 600 by 350, so 700 by 20 becomes 600 by 80.
    _chatRect->SetSize({std::max(least.x, std::min(size.x, most.x)), std::max(least.y, std::min(size.y, most.y))});
    SizeChanged.Raise();
}

// To the right and down.
Vector2 ResizeChatButton::PointOf(const Engine::PointerEvent& event) const {
    Vector2 point;
    Container().ScreenToLocal(event.position, point);
    return {point.x, -point.y};
}

void ResizeChatButton::OnPointerDown(Engine::PointerEvent& event) {
    // Keeps the box from jumping at the press: with a width of 300 and the pointer at 290 the
    // shift is 10, so dragging to 350 gives 360.
    _shift = _chatRect->Size() - PointOf(event);
    Hold(true);
}

void ResizeChatButton::OnDrag(Engine::PointerEvent& event) {
    ChangeSize(PointOf(event) + _shift);
}

void ResizeChatButton::OnPointerUp(Engine::PointerEvent&) {
    Hold(false);
}

void ResizeChatButton::Hold(bool held) {
    // Only a change gets through, so a release that follows another doesn't touch the input again.
    if (std::exchange(_held, held) == held) return;
    if (_player && _player->InputController()) _player->InputController()->SetInGameplay(!held);
}

}  // namespace Vantor::Cubora
