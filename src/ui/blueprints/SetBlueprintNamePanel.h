#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/TextField.h"
#include "player/avatar/input/SwipeController.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class Blueprint;

// The player picks the view for a new blueprint's picture and names it; then it is saved. Opened with
// BlueprintOptions.
class SetBlueprintNamePanel : public Panel, public Engine::IPointerDownHandler, public Engine::IDragHandler {
public:
    SetBlueprintNamePanel() : Panel(PanelType::SetBlueprintNamePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;

private:
    void AcceptScreenshot();
    void AcceptName();
    Engine::Routine SaveScreenshotAndClose(std::shared_ptr<Blueprint> blueprint);
    static void LeaveWith(std::string message);

    Engine::Ref<Engine::Button> _acceptScreenshotButton, _acceptNameButton;
    Engine::Ref<Engine::RawImage> _cameraHudSnapshotRenderTarget;
    Engine::Ref<Engine::SceneObject> _screenshotGroup, _nameGroup;
    Engine::Ref<Engine::TextField> _nameInputField;
    SwipeData _swipeData;

    SwipeController _swipeController{_swipeData};
    float _lookDeltaY = 0;
    std::shared_ptr<Blueprint> _blueprint;  // until it is saved
};

}  // namespace Vantor::Cubora
