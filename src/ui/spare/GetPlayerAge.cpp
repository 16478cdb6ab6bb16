/*
 * Lets the player pick an age by scrolling a column of numbers, and reads the age from the scroll
 * position. Init writes the numbers and sets up the buttons. Once a drag has ended and the wheel
 * is slow, OnScroll moves it onto the nearest whole age.
 */
#include "ui/spare/GetPlayerAge.h"

#include <cmath>

namespace Vantor::Cubora {

REGISTER_COMPONENT(GetPlayerAge);

void GetPlayerAge::Fields(Engine::FieldList& fields) {
    AdvancedDialogWindow::Fields(fields);
    fields("ageText", _ageText)("scrollRect", _scrollRect);
}

void GetPlayerAge::OnCreate() {
    AdvancedDialogWindow::OnCreate();
    _scrollRect->valueChanged.Add(this, [this](Engine::Vector2) { OnScroll(); });
}

void GetPlayerAge::Init(const std::string& message, const ButtonContent& left, const ButtonContent& middle,
                        const ButtonContent& right) {
    // The blank lines let the first and the last age reach the middle.
    std::string ages = " \n";
    for (int age = 1; age <= AgeAmount; age++) ages += std::to_string(age) + "\n";
    _ageText->SetText(ages + " ");
    AdvancedDialogWindow::Init(message, left, middle, right);
}

int GetPlayerAge::GetAge() const {
    // Position 1 is the top and gives 1, position 0 gives 120. Halfway is 60.5, which the default
    // rounding to even makes 60.
    return int(std::nearbyint(Engine::Lerp(float(AgeAmount), 1.0f, _scrollRect->VerticalPosition())));
}

void GetPlayerAge::OnBeginDrag(Engine::PointerEvent&) {
    // Ends a running settle so that it does not pull against the finger, and allows a new one
    // after this drag.
    if (_centering) _centering->Kill();
    _centering.reset();
    _dragging = true;
}

void GetPlayerAge::OnEndDrag(Engine::PointerEvent&) {
    _dragging = false;
    OnScroll();
}

void GetPlayerAge::OnScroll() {
    constexpr float SlowEnough = 50, SettleSeconds = 0.1f;
    if (_dragging || _centering || std::abs(_scrollRect->Velocity().y) >= SlowEnough) return;
    // The reverse of GetAge: age 30 becomes 90 / 119, about 0.756.
    const Engine::Vector2 whole{_scrollRect->HorizontalPosition(), float(AgeAmount - GetAge()) / (AgeAmount - 1)};
    _scrollRect->Stop();
    _centering =
        Engine::Tween::ScrollPosition(_scrollRect.Get(), whole, SettleSeconds).SetEase(Engine::Ease::InOutSine);
}

}  // namespace Vantor::Cubora
