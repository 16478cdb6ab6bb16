/*
 * Runs the action of the latest options on a tap. The handler is added once, at creation, and
 * reads the options when tapped, so opening again needs no new subscription.
 */
#include "ui/hud/ActionButtonPanel.h"

#include "frame/texts/Localized.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ActionButtonPanel);

void ActionButtonPanel::OnCreate() {
    _button->clicked.Add(this, [this] {
        // The action may bring new options.
        if (auto options = _options; options && options->Action) options->Action();
    });
}

void ActionButtonPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    if (options) _options = Options<ActionButtonPanelOptions>();
    if (_options) _text->SetText(Localized(_options->UIElement));
}

}  // namespace Vantor::Cubora
