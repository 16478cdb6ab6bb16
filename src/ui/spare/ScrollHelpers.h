#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

// Add-ons for scroll views and their bars.

namespace Vantor::Cubora {

// Bars that show while they move and fade within a second.
class FadingScrollBars : public Engine::Component {
public:
    void OnEnable() override { StartFade(); }
    void OnUpdate() override;

protected:
    void StartFade();
    void ShowSteadily();

    std::vector<Engine::Ref<Engine::Graphic>> _handles;

private:
    void SetAlpha(float alpha);

    float _alpha = 0;
    bool _fading = false;
};

class AutoHideScrollBar : public FadingScrollBars {
public:
    void Fields(Engine::FieldList& fields) override { fields("scrollbar", _scrollbar)("handle", _handle); }
    void OnCreate() override;

private:
    Engine::Ref<Engine::ScrollBar> _scrollbar;
    Engine::Ref<Engine::Image> _handle;
};

// For the bars of the scroll view on its object, which show while a finger drags.
class ScrollViewBarsHider : public FadingScrollBars, public Engine::IBeginDragHandler, public Engine::IEndDragHandler {
public:
    void OnCreate() override;
    void OnBeginDrag(Engine::PointerEvent&) override { ShowSteadily(); }
    void OnEndDrag(Engine::PointerEvent&) override { StartFade(); }
};

// Snaps the scroll view on its object to an end that it comes near.
class ScrollRectInertiaCorrection : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("forceStopDelta", _forceStopDelta); }
    void OnCreate() override;

private:
    void OnScrolled(Engine::Vector2 position);
    float Snapped(float position) const;

    Engine::Ref<Engine::ScrollView> _scroll;
    float _forceStopDelta = 0.1f;
};

// Hands what happens to its object on to another, so that a list scrolls when a finger drags across its buttons.
class DragForwarder : public Engine::Component,
                      public Engine::IBeginDragHandler,
                      public Engine::IDragHandler,
                      public Engine::IEndDragHandler,
                      public Engine::IScrollHandler,
                      public Engine::IPointerDownHandler,
                      public Engine::IPointerUpHandler {
public:
    void Fields(Engine::FieldList& fields) override { fields.Optional("parent", _parent); }
    void OnCreate() override;

    void OnBeginDrag(Engine::PointerEvent& event) override { Forward(&IBeginDragHandler::OnBeginDrag, event); }
    void OnDrag(Engine::PointerEvent& event) override { Forward(&IDragHandler::OnDrag, event); }
    void OnEndDrag(Engine::PointerEvent& event) override { Forward(&IEndDragHandler::OnEndDrag, event); }
    void OnScroll(Engine::PointerEvent& event) override { Forward(&IScrollHandler::OnScroll, event); }
    void OnPointerDown(Engine::PointerEvent& event) override { Forward(&IPointerDownHandler::OnPointerDown, event); }
    void OnPointerUp(Engine::PointerEvent& event) override { Forward(&IPointerUpHandler::OnPointerUp, event); }

private:
    template <class Handler>
    void Forward(void (Handler::*function)(Engine::PointerEvent&), Engine::PointerEvent& event) {
        Engine::Pointer::Send(_parent.Get(), function, event);
    }

    Engine::Ref<Engine::SceneObject> _parent;  // its object's unless the template names another
};

}  // namespace Vantor::Cubora
