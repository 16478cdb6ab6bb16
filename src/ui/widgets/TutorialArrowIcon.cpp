/*
 * Moves the arrow by one of two endless routines: one swings it along its heading beside a target,
 * the other lets it grow and snap back. OnCreate records the resting parent, position and size,
 * and Hide returns to them. Both Show methods set the heading first, which the routines read from
 * _dir, and stop what is running, so that a single routine moves the arrow.
 */
#include "ui/widgets/TutorialArrowIcon.h"

#include "engine/core/Engine.h"
#include "ui/RendererExtensions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TutorialArrowIcon);
REGISTER_COMPONENT(TutorialPointerHandler);

void TutorialArrowIcon::Fields(Engine::FieldList& fields) {
    fields("animTime", _animTime)("animAmp", _animAmp)("dstFromTargCoef", _dstFromTargCoef);
    fields("imagePartMain", _imagePartMain)("imagePartSecondary", _imagePartSecondary);
}

void TutorialArrowIcon::OnCreate() {
    _startParent = Arrow().Parent();
    _startPos = Arrow().AnchoredPosition();
    _startSize = Arrow().Size();
    // Comes last, since Hide puts back the values that were just recorded.
    Hide();
}

void TutorialArrowIcon::SetCurrentDir(ArrowCursorDir cursorDir) {
    struct Heading {
        float Angle;
        Engine::Vector2 Direction;
    };
    static const Heading Headings[]{{0, {0, -1}}, {-90, {-1, 0}}, {180, {0, 1}}, {90, {1, 0}}};
    _currentCursorDir = cursorDir;
    if (cursorDir == ArrowCursorDir::None) return;
    // None is 0 and has returned above, so TopDown, which is 1, takes entry 0.
    const Heading& heading = Headings[size_t(cursorDir) - 1];
    _dir = heading.Direction;
    Arrow().SetLocalEulerAngles({0, 0, heading.Angle});
}

void TutorialArrowIcon::ShowMove(Engine::RectTransform& target, ArrowCursorDir cursorDir) {
    SetCurrentDir(cursorDir);
    // None leaves the arrow as it was: it is neither hidden nor stopped.
    if (cursorDir == ArrowCursorDir::None) return;
    SetVisibility(true);
    Arrow().SetParent(&target, false);
    const Engine::Vector2 both = target.SizeDelta() + Arrow().SizeDelta();
    const Engine::Vector2 second = _imagePartSecondary->GetRectTransform()->SizeDelta();
    // The negative factor puts the arrow on the side it points away from. If both.y + second.x is
    // 160 and the coefficient 1.5, a TopDown arrow lands at y = -160 * -0.75 = 120.
    Arrow().SetAnchoredPosition(Engine::Vector2{_dir.x * (both.x + second.y), _dir.y * (both.y + second.x)} *
                                (-_dstFromTargCoef / 2));
    StopAllRoutines();
    StartRoutine(Bob());
}

void TutorialArrowIcon::ShowResize(ArrowCursorDir cursorDir) {
    SetCurrentDir(cursorDir);
    if (cursorDir == ArrowCursorDir::None) return;
    SetVisibility(true);
    StopAllRoutines();
    StartRoutine(Stretch());
}

void TutorialArrowIcon::Hide() {
    StopAllRoutines();
    // The parent goes first, as the recorded position is relative to it.
    Arrow().SetParent(_startParent.Get(), false);
    ResetShape();
    SetVisibility(false);
}

void TutorialArrowIcon::SetVisibility(bool visible) {
    _imagePartMain->SetEnabled(visible);
    _imagePartSecondary->SetEnabled(visible);
}

void TutorialArrowIcon::ResetShape() {
    RendererExtensions::SetSize(Arrow(), _startSize);
    Arrow().SetAnchoredPosition(_startPos);
}

Engine::Routine TutorialArrowIcon::Bob() {
    while (true) {
        Arrow().SetAnchoredPosition(Arrow().AnchoredPosition() +
                                    _dir * (_animAmp * std::sin(Engine::Clock::Now() * Speed())));
        co_yield Engine::NextFrame;
    }
}

Engine::Routine TutorialArrowIcon::Stretch() {
    while (true) {
        const float growth = Speed() * Engine::Clock::Delta();
        RendererExtensions::SetHeight(Arrow(), Arrow().Height() + growth);
        // With a centred pivot, a shift by half the growth keeps the tail in place while the tip
        // advances.
        Arrow().SetAnchoredPosition(Arrow().AnchoredPosition() + _dir * (growth / 2));
        if (std::abs(Arrow().Height()) - std::abs(_startSize.y) >= _animAmp) ResetShape();
        co_yield Engine::NextFrame;
    }
}

}  // namespace Vantor::Cubora
