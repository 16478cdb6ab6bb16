/*
 * Passes a click on the object's button to the UI manager as a back request; without a button it
 * does nothing.
 */
#include "ui/widgets/BackButton.h"

#include "engine/ui/Selectable.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BackButton);

void BackButton::OnCreate() {
    auto button = GetComponent<Engine::Button>();
    if (button) button->clicked.Add(this, [] { UIManager::Instance().RaiseBackClicked(false); });
}

}  // namespace Vantor::Cubora
