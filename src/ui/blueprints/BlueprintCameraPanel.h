#pragma once
#include "engine/ui/Selectable.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class IBlueprintCameraController;
class IBlueprintMarker;
class MoveControlButtonsBase;

// A panel over the blueprint camera's view, whose direction buttons steer that camera. Closing it gives the player's
// own view back.
class BlueprintCameraPanel : public Panel {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

protected:
    using Panel::Panel;

    static IBlueprintCameraController& Camera();
    static IBlueprintMarker& Marker();
    // By the back button, on the screen or on the device.
    virtual void OnCancelled() = 0;

private:
    Engine::Ref<MoveControlButtonsBase> _controls;
    Engine::Ref<Engine::Button> _backButton;
};

}  // namespace Vantor::Cubora
