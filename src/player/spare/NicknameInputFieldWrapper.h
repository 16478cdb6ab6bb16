#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/ui/TextField.h"

namespace Vantor::Cubora {

// Keeps the text field on its object a valid nickname, and shows the player's. It saves nothing.
class NicknameInputFieldWrapper : public Engine::Component {
public:
    // In UTF-16 units.
    static constexpr size_t MaxLength = 25;

    void OnCreate() override;

    Engine::Ref<Engine::TextField> InputField() const { return GetComponent<Engine::TextField>(); }
    const std::string& NicknameText() const { return InputField()->GetText(); }
    void SetNicknameText(const std::string& value);
    void ActivateInputField() { InputField()->Activate(); }

private:
    void OnEndEdit(const std::string& text);

    std::string _oldText;  // the last nickname that was valid
};

}  // namespace Vantor::Cubora
