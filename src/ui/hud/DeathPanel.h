#pragma once
#include "ui/dialogs/DialogPanel.h"

namespace Vantor::Cubora {

// Tells the player how it ended, and waits for a choice.
class DeathPanel : public DialogPanel {
public:
    DeathPanel() : DialogPanel(PanelType::DeathPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    Engine::Ref<Engine::SceneObject> _keepsThings;
};

}  // namespace Vantor::Cubora
