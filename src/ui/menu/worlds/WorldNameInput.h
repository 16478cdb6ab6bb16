#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

namespace Vantor::Cubora {

// A field for a world's name that tidies it when editing ends, and shows the reason in place of a name it refuses.
class WorldNameInput : public Engine::Component {
public:
    // What saving means is up to the owner.
    Engine::Event<> SaveButtonPressed;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Init(const std::string& worldName, bool interactable);
    void SetActive(bool active) { _container->SetActive(active); }
    const std::string& Value() const { return _inputField->GetText(); }
    void SetValue(const std::string& value) { _inputField->SetText(value); }

private:
    Engine::Ref<Engine::SceneObject> _container;
    Engine::Ref<Engine::TextField> _inputField;
    Engine::Ref<Engine::Text> _wrongWorldNameAlert;
    Engine::Ref<Engine::Button> _saveButton;  // may be null
};

}  // namespace Vantor::Cubora
