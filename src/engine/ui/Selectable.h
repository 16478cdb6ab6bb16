#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Engine {

// Answers to being pressed: the base of all widgets. Overrides call these.
class Selectable : public Component,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    // Its own switch; a canvas group above may forbid it too.
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    // Looks as if it were off, but answers: for a button that tells why it can't help now.
    bool Dimmed() const { return _dimmed; }
    void SetDimmed(bool dimmed);
    bool CanInteract() const;
    bool Pressed() const { return _pressed; }
    // What shows its state: the image on its object unless the template names another.
    Graphic* TargetGraphic() const;
    // Its sprites in each state.
    void TakeLookOf(const Selectable& other);

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override {}
    void OnPointerExit(PointerEvent& event) override;

protected:
    void ShowState(bool atOnce);
    // Whether it shows that it is the one in use.
    virtual bool Highlighted() const { return false; }

private:
    Ref<Graphic> _target;
    Ref<Sprite> _pressedSprite, _disabledSprite, _highlightedSprite;
    Ref<Sprite> _normalSprite;  // while another one is shown
    Color _pressedColor{0.86f, 0.86f, 0.86f}, _disabledColor{0.65f, 0.65f, 0.65f, 0.75f};
    // What moves with a press, and how far: a key's label goes down with it.
    Ref<RectTransform> _moves;
    Vector2 _pressedShift;
    float _pressedScale = 1;
    bool _interactable = true, _dimmed = false, _pressed = false, _shifted = false;
};

class Button final : public Selectable, public IPointerClickHandler {
public:
    // Raising it by code works on a disabled button, too.
    Event<> clicked;
    void OnPointerClick(PointerEvent& event) override;
};

}  // namespace Engine
