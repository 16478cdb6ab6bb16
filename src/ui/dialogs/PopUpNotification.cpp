/*
 * Holds one notice at a time, from Init through Show to Hide. Clear, which both Init and Hide
 * call, takes away the content, the tap handler and the ready mark, so each new showing needs its
 * own Init.
 */
#include "ui/dialogs/PopUpNotification.h"

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PopUpNotification);

void PopUpNotification::Fields(Engine::FieldList& fields) {
    fields("icon", _icon)("text", _text)("button", _button);
}

void PopUpNotification::Init(Engine::Ref<Engine::Sprite> icon, const std::string& messageText,
                             std::function<void()> onClickAction) {
    Clear();
    _icon->SetSprite(std::move(icon));
    _text->SetText(messageText);
    // Without an action the graphic must let the pointer pass, or the banner would block what lies
    // beneath it.
    _button->TargetGraphic()->SetCatchesPointer(bool(onClickAction));
    _button->SetInteractable(bool(onClickAction));
    if (onClickAction) {
        _button->clicked.Add(this, [this, action = std::move(onClickAction)] {
            // The action comes before Hide, which removes the click handlers, this one among them.
            action();
            Hide();
        });
    }
    _inited = true;
}

void PopUpNotification::Show() {
    if (IsVisible()) return;
    if (!_inited) return DebugVantor::LogError("PopUp can't be shown. It's not inited!");
    GetObject().SetActive(true);
    // A notice without a picture hides the icon's object instead of showing an empty image.
    _icon->GetObject().SetActive(bool(_icon->GetSprite()));
}

void PopUpNotification::Hide() {
    if (!IsVisible()) return;
    Clear();
    GetObject().SetActive(false);
}

void PopUpNotification::Clear() {
    _icon->GetObject().SetActive(false);
    _icon->SetSprite(nullptr);
    _text->SetText("");
    _button->clicked.Clear();
    _inited = false;
}

}  // namespace Vantor::Cubora
