/*
 * Shows the localized text of a tag and, on a click, runs the action that was set with it.
 */
#include "player/spare/ActionButton.h"

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ActionButton);

void ActionButton::OnClicked() {
    // A copy: the action may set the next one.
    if (const auto action = _action) action();
}

void ActionButton::SetState(bool state) {
    if (GetObject().ActiveInHierarchy() != state) GetObject().SetActive(state);
}

void ActionButton::SetText(UIElement tag, std::function<void()> action) {
    // The tag alone decides: with the same tag the earlier action stays, and the one passed in is
    // dropped.
    if (tag == _tag) return;
    _tag = tag;
    _text->SetText(IServiceLocator::Current().LocalizationController()->GetDescription(tag));
    _action = std::move(action);
}

}  // namespace Vantor::Cubora
