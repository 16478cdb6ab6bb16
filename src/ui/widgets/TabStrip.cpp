/*
 * Shows an arrow only while the tabs overflow the view and are scrolled at least a tenth away from
 * that arrow's end.
 */
#include "ui/widgets/TabStrip.h"

namespace Vantor::Cubora {

void TabStrip::Fields(Engine::FieldList& fields) {
    fields("leftArrow", _leftArrow)("rightArrow", _rightArrow)("scrollRect", _scrollRect);
}

void TabStrip::OnCreate() {
    _scrollRect->valueChanged.Add(this, &TabStrip::ShowArrows);
}

void TabStrip::Reset() {
    _scrollRect->SetHorizontalPosition(0);
    // Sets the arrows for position 0 directly, without relying on valueChanged being raised.
    ShowArrows({});
}

void TabStrip::ShowArrows(Engine::Vector2 position) {
    constexpr double NearTheEnd = 0.1;
    const bool scrolls = _scrollRect->Hidden().x > 0;
    _leftArrow->SetActive(scrolls && position.x >= NearTheEnd);
    _rightArrow->SetActive(scrolls && position.x <= 1 - NearTheEnd);
}

}  // namespace Vantor::Cubora
