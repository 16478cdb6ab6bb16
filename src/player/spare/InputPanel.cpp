/*
 * Turns raw pointer calls into events: a press starts a timer, a drag before it runs out prevents
 * a long press, and the release decides whether it was a tap.
 */
#include "player/spare/InputPanel.h"

#include <cmath>
#include "engine/core/Engine.h"
#include "engine/platform/Device.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(InputPanel);

// Compares the larger axis in millimetres: at 254 dpi, 200 pixels are 20 mm and count as a shift,
// while 100 are 10 mm and don't.
bool InputPanel::CheckShift(Engine::Vector2 diff) {
    constexpr float MillimetresPerInch = 25.4f, TapMillimetres = 15;
    return std::max(std::abs(diff.x), std::abs(diff.y)) / Engine::Device::Dpi() * MillimetresPerInch > TapMillimetres;
}

void InputPanel::OnUpdate() {
    if (_isPressed && !_isDrag && Engine::Clock::Now() - _startPress > _pressTime) _longPress = true;
    if (_longPress) LongTap.Raise(_lastPos);
}

void InputPanel::OnPointerDown(Engine::PointerEvent& event) {
    _tapPos = _lastPos = event.position;
    _startPress = Engine::Clock::Now();
    _isPressed = true;
    PointerDown.Raise(event.position);
}

void InputPanel::OnDrag(Engine::PointerEvent& event) {
    Drag.Raise(event.position, event.position - _lastPos);
    _lastPos = event.position;
    _isDrag = true;
}

void InputPanel::OnPointerUp(Engine::PointerEvent& event) {
    _isPressed = _isDrag = false;
    PointerUpWithoutAction.Raise(event.position);
    // Ends the long press and keeps it from also counting as a tap.
    if (std::exchange(_longPress, false)) return;
    if (!CheckShift(event.position - _tapPos)) PointerUpWithAction.Raise(event.position);
}

}  // namespace Vantor::Cubora
