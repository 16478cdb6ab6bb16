#pragma once
#include "engine/ui/Text.h"
#include "shared/types/Vector3i.h"
#include "ui/blueprints/BlueprintCameraPanel.h"

namespace Vantor::Cubora {

class MakeBlueprintControlButtons;

// The player fits a box around a building; what is inside goes on to be named.
class MakeBlueprintPanel : public BlueprintCameraPanel {
public:
    MakeBlueprintPanel() : BlueprintCameraPanel(PanelType::MakeBlueprintPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void OnUpdate() override;

private:
    void OnCancelled() override;
    void OnChangeSizeDown(Orbweave::Vector3i delta);
    void Make();

    Engine::Ref<MakeBlueprintControlButtons> _sizeButtons;
    Engine::Ref<Engine::Button> _acceptButton;
    Engine::Ref<Engine::Text> _sizeText;
};

}  // namespace Vantor::Cubora
