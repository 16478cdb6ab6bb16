/*
 * Checks a world's name as the player leaves the field: typing clears the alert, and ending the
 * edit puts either the tidied name or the error text into the field. The owner fills it through
 * Init and hears of the save button by an event.
 */
#include "ui/menu/worlds/WorldNameInput.h"

#include "frame/texts/Localized.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/PlainCharacters.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldNameInput);

void WorldNameInput::Fields(Engine::FieldList& fields) {
    fields("container", _container)("inputField", _inputField)("wrongWorldNameAlert", _wrongWorldNameAlert);
    fields.Optional("saveButton", _saveButton);
}

void WorldNameInput::OnCreate() {
    RefuseSurrogates(*_inputField);
    _inputField->valueChanged.Add(this, [this](const std::string&) { _wrongWorldNameAlert->SetText(""); });
    // Takes the name by value, since CheckName may tidy it in place before it is written back.
    _inputField->endEdit.Add(this, [this](std::string name) {
        SetValue(WorldHelper::CheckName(name) ? name : Localized(UIElement::WorldNameErrorEngine));
    });
    if (_saveButton) _saveButton->clicked.Add(this, [this] { SaveButtonPressed.Raise(); });
}

void WorldNameInput::Init(const std::string& worldName, bool interactable) {
    SetValue(worldName);
    _inputField->SetInteractable(interactable);
    _wrongWorldNameAlert->SetText("");
    if (_saveButton) Menus::SetShown(*_saveButton, interactable);
}

}  // namespace Vantor::Cubora
