/*
 * Shows whether a widget is idle, pressed, highlighted or off, by sprite, colour, shift and scale.
 * The pointer handlers and setters only change flags and then call ShowState, which works out the
 * whole look from them, so it can be called at any time and repeatedly. CanInteract is asked
 * separately when input arrives, because it also depends on the objects above. Button adds a click
 * event on top of that.
 */
#include "engine/ui/Selectable.h"

#include "engine/graphics/Sprite.h"
#include "engine/ui/Canvas.h"

namespace Engine {

REGISTER_COMPONENT(Selectable);
REGISTER_COMPONENT(Button);

void Selectable::Fields(FieldList& fields) {
    fields("interactable", _interactable)("pressedColor", _pressedColor)("disabledColor", _disabledColor);
    fields("pressedShift", _pressedShift)("pressedScale", _pressedScale);
    fields.Optional("target", _target).Optional("moves", _moves).Optional("pressedSprite", _pressedSprite);
    fields.Optional("disabledSprite", _disabledSprite).Optional("highlightedSprite", _highlightedSprite);
}

void Selectable::OnEnable() {
    ShowState(true);
}

void Selectable::OnDisable() {
    // Released before the look is set, so that shift and scale are undone and the widget doesn't
    // come back pressed.
    _pressed = false;
    ShowState(true);
}

void Selectable::SetInteractable(bool interactable) {
    if (_interactable == interactable) return;
    _interactable = interactable;
    // The pointer may still be down; its later release then finds nothing to undo.
    if (!interactable) _pressed = false;
    ShowState(false);
}

void Selectable::SetDimmed(bool dimmed) {
    if (std::exchange(_dimmed, dimmed) != dimmed) ShowState(false);
}

bool Selectable::CanInteract() const {
    if (!_interactable || !Running()) return false;
    // Starts at its own object and goes up to the root; a single running group that forbids it is
    // enough. Dimming isn't asked, so a dimmed widget still answers.
    for (Transform* t = &GetTransform(); t; t = t->Parent()) {
        auto group = t->GetObject().GetComponent<CanvasGroup>();
        if (group && group->Running() && !group->Interactable()) return false;
    }
    return true;
}

Graphic* Selectable::TargetGraphic() const {
    return _target ? _target.Get() : GetComponent<Graphic>().Get();
}

void Selectable::TakeLookOf(const Selectable& other) {
    const auto* model = dynamic_cast<Image*>(other.TargetGraphic());
    auto* own = dynamic_cast<Image*>(TargetGraphic());
    if (!model || !own) return;
    // While the other one shows a state sprite, its usual sprite is the one put aside, not the one
    // on its image.
    own->SetSprite(other._normalSprite ? other._normalSprite : model->GetSprite());
    // Forgets the old usual sprite, or ShowState would put it back over the new one.
    _normalSprite = nullptr;
    _pressedSprite = other._pressedSprite;
    _disabledSprite = other._disabledSprite;
    _highlightedSprite = other._highlightedSprite;
    ShowState(true);
}

void Selectable::OnPointerDown(PointerEvent&) {
    if (!CanInteract()) return;
    _pressed = true;
    ShowState(false);
}

void Selectable::OnPointerUp(PointerEvent&) {
    // Doesn't ask CanInteract: a press must end even if the widget was forbidden in the meantime.
    if (!_pressed) return;
    _pressed = false;
    ShowState(false);
}

void Selectable::OnPointerExit(PointerEvent& event) {
    // Named with its class, so that an override of OnPointerUp in a derived widget doesn't run
    // when the pointer merely leaves.
    Selectable::OnPointerUp(event);
}

void Selectable::ShowState(bool atOnce) {
    constexpr float FadeSeconds = 0.08f;
    Graphic* graphic = TargetGraphic();
    if (!graphic) return;
    const bool enabled = _interactable && !_dimmed;
    if (auto* image = dynamic_cast<Image*>(graphic)) {
        const Ref<Sprite>& wanted = !enabled        ? _disabledSprite
                                    : Highlighted() ? _highlightedSprite
                                    : _pressed      ? _pressedSprite
                                                    : _normalSprite;
        if (wanted && wanted != _normalSprite) {
            // Kept only on the way out of the usual look. Going from pressed to highlighted, the
            // image already shows a state sprite, which must not be taken for the usual one.
            if (!_normalSprite) _normalSprite = image->GetSprite();
            image->SetSprite(wanted);
        } else if (_normalSprite) {
            // Also reached when the state has no sprite of its own: the usual one returns and only
            // the colour tells the state.
            image->SetSprite(std::exchange(_normalSprite, nullptr));
        }
    }
    Color color = !enabled ? _disabledColor : _pressed ? _pressedColor : Color::White;
    graphic->FadeTo(color, atOnce ? 0 : FadeSeconds);
    if (auto label = _moves ? _moves->GetComponent<Graphic>() : nullptr) {
        label->FadeTo({1, 1, 1, enabled ? 1 : _disabledColor.a}, atOnce ? 0 : FadeSeconds);
    }
    // Shift and scale are applied relative to the present values, so they may happen only once for
    // each change of the press; _shifted remembers which was done last. A scale of 0.5 is undone
    // by a factor of 2.
    if (_moves && _shifted != _pressed) {
        _moves->SetAnchoredPosition(_moves->AnchoredPosition() + (_pressed ? _pressedShift : -_pressedShift));
    }
    if (_pressedScale != 1 && _shifted != _pressed) {
        GetTransform().SetLocalScale(GetTransform().LocalScale() * (_pressed ? _pressedScale : 1 / _pressedScale));
    }
    _shifted = _pressed;
}

void Button::OnPointerClick(PointerEvent&) {
    if (CanInteract()) clicked.Raise();
}

}  // namespace Engine
