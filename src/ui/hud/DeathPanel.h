#pragma once
#include "engine/core/Routine.h"
#include "ui/dialogs/DialogPanel.h"

namespace Vantor::Cubora {

// Tells the player how it ended, and waits for a choice. It takes none in its first second: it opens in the middle of a
// fight, where he still strikes.
class DeathPanel : public DialogPanel {
public:
    DeathPanel() : DialogPanel(PanelType::DeathPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    Engine::Routine AwaitCalm();

    Engine::Ref<Engine::SceneObject> _keepsThings;
};

}  // namespace Vantor::Cubora
