/*
 * Shows a signed number that moves away from its parent, fades and then destroys its own object.
 * Create clones a template and stores the parent and value through Init; OnStart needs that parent
 * to attach the clone and start Drift. Disabling the object destroys it too, so a view serves for
 * one showing.
 */
#include "ui/spare/FloatingView.h"

#include "engine/core/Engine.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FloatingView);

void FloatingView::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("text", _text)("timeScale", _timeScale)("positiveColor", _positiveColor)("negativeColor", _negativeColor);
    fields("delta", _delta)("deltaxEase", _deltaxEase)("deltayEase", _deltayEase)("deltaAlphaEase", _deltaAlphaEase);
}

Engine::Ref<FloatingView> FloatingView::Create(const Engine::Ref<FloatingView>& original, Engine::Transform& parent,
                                               int value) {
    Engine::Ref<FloatingView> view = Engine::Instantiate(original);
    view->Init(parent, value);
    return view;
}

void FloatingView::Init(Engine::Transform& parent, int value) {
    _parent = &parent;
    // For 0 the template's text and colour stay as they are.
    if (value == 0) return;
    _text->SetText((value > 0 ? "+" : "") + std::to_string(value));
    _text->SetColor(value > 0 ? _positiveColor : _negativeColor);
}

void FloatingView::OnStart() {
    Engine::RectTransform& own = *GetRectTransform();
    own.SetParent(_parent.Get(), false);
    own.SetLocalScale(Engine::Vector3::One);
    own.SetLocalRotation(Engine::Quat::Identity);
    own.SetAnchoredPosition({});
    if (GetObject().ActiveInHierarchy()) StartRoutine(Drift());
}

Engine::Routine FloatingView::Drift() {
    // The inner clamp catches the last step, which can run past 1; the outer one cuts off eases
    // that overshoot.
    auto eased = [](float time, EaseType type) {
        return Engine::Clamp01(EaseHelper::EaseFunc(Engine::Clamp01(time), type));
    };
    // The time is tested before it is advanced, so the last pass still draws the end position.
    // With a scale of 3 and frames of 1/60 second, that takes about 180 passes.
    for (float time = 0; time <= 1;) {
        time += Engine::Clock::Delta() / _timeScale;
        GetRectTransform()->SetAnchoredPosition(
            {_delta.x * eased(time, _deltaxEase), _delta.y * eased(time, _deltayEase)});
        _text->SetAlpha(eased(1 - time, _deltaAlphaEase));
        co_yield Engine::NextFrame;
    }
    Engine::Destroy(&GetObject());
}

}  // namespace Vantor::Cubora
