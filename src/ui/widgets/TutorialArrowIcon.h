/*
 * Points at controls with an animated arrow, and passes a control's pointer events on to those who
 * subscribed. The arrow is made of two images, and it is the main one's transform that gets moved,
 * turned and stretched.
 */
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

// The tutorial's arrow: it bobs beside what is to be pressed, or stretches towards where to look.
class TutorialArrowIcon : public Engine::Component {
public:
    // The values serve as positions in the table of headings in SetCurrentDir, so None must stay 0
    // and the others must keep the table's order.
    enum class ArrowCursorDir { None, TopDown, RightLeft, DownTop, LeftRight };

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    ArrowCursorDir CurrentDir() const { return _currentCursorDir; }
    void SetCurrentDir(ArrowCursorDir cursorDir);
    void ShowMove(Engine::RectTransform& target, ArrowCursorDir cursorDir);
    void ShowResize(ArrowCursorDir cursorDir);
    void Hide();
    void SetVisibility(bool visible);

private:
    Engine::RectTransform& Arrow() const { return *_imagePartMain->GetRectTransform(); }
    // In units per second, so that growing by _animAmp takes _animTime seconds: 1 / 0.1 = 10 by
    // default. _animTime must not be 0.
    float Speed() const { return _animAmp / _animTime; }
    void ResetShape();
    Engine::Routine Bob();
    Engine::Routine Stretch();

    float _animTime = 0.1f, _animAmp = 1, _dstFromTargCoef = 1.5f;
    Engine::Ref<Engine::Image> _imagePartMain, _imagePartSecondary;

    // The resting state, recorded in OnCreate before the arrow is first moved.
    Engine::Ref<Engine::Transform> _startParent;
    Engine::Vector2 _startPos, _startSize, _dir;
    ArrowCursorDir _currentCursorDir = ArrowCursorDir::None;
};

// What the tutorial puts on a control to hear of its being pressed.
class TutorialPointerHandler : public Engine::Component,
                               public Engine::IPointerDownHandler,
                               public Engine::IPointerClickHandler {
public:
    // The handler itself is passed along, so that one listener on several controls can tell them
    // apart.
    Engine::Event<Engine::PointerEvent&, TutorialPointerHandler*> onPointerDown, onPointerClick;

    void OnPointerDown(Engine::PointerEvent& event) override { onPointerDown.Raise(event, this); }
    void OnPointerClick(Engine::PointerEvent& event) override { onPointerClick.Raise(event, this); }
};

}  // namespace Vantor::Cubora
