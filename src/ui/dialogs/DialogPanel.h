#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct OneButtonPanelOptions;
struct TwoButtonPanelOptions;

// A message with one button or two. OK only runs its action, which goes back or opens another panel; Cancel goes back.
class DialogPanel : public Panel {
public:
    explicit DialogPanel(PanelType type = PanelType::DialogPanel) : Panel(type) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    // A question wants its answer.
    bool SystemBackButtonEnabled() const override { return !_cancelButton->GetObject().ActiveSelf(); }
    void PressOk() { _okButton->clicked.Raise(); }

protected:
    void SetAnswerable(bool answerable);

private:
    void ShowMessage(const OneButtonPanelOptions& message);
    void ShowCancel(const TwoButtonPanelOptions& question);

    Engine::Ref<Engine::Text> _messageText, _okButtonText, _cancelButtonText;
    Engine::Ref<Engine::Button> _okButton, _cancelButton, _backgroundButton;
    Engine::Ref<Engine::Button> _usualLook, _warningLook;  // templates
};

}  // namespace Vantor::Cubora
