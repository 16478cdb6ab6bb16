#pragma once
#include "engine/ui/TextField.h"
#include "ui/Panel.h"
#include "ui/localization/ButtonLocalization.h"

namespace Vantor::Cubora {

struct PasswordCheckerOptions;

// Switches the chat off behind a new password, or on again for the right one. Opened with PasswordCheckerOptions.
class PasswordCheckerPanel : public Panel {
public:
    static constexpr size_t MaxPasswordLength = 20;

    PasswordCheckerPanel() : Panel(PanelType::PasswordCheckerPanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void PasswordInput(const std::string& password);
    void DisableChat();
    void EnableChat();
    // In a dialog, whose button brings the panel back.
    void ShowError(UIElement message);
    void EmptyFields();

    Engine::Ref<ButtonLocalization> _message;
    Engine::Ref<Engine::TextField> _passwordField, _repeatPasswordField;
    Engine::Ref<Engine::Button> _cancelButton, _confirmButton;
    Engine::Ref<Engine::SceneObject> _repeatPasswordContainer;
    std::shared_ptr<PasswordCheckerOptions> _options;
};

}  // namespace Vantor::Cubora
