#pragma once
#include <array>
#include <optional>

#include "engine/core/Routine.h"
#include "engine/ui/Pointer.h"
#include "ui/Panel.h"
#include "ui/map/MinimapSections.h"

namespace Vantor::Cubora {

class IClientPlayerController;
class MinimapCamera;

// The map: the loaded land itself, from above and by day. One finger turns it; two, or the wheel, zoom it. Opened with
// MinimapPanelOptions.
class MinimapPanel : public Panel,
                     public Engine::IPointerDownHandler,
                     public Engine::IDragHandler,
                     public Engine::IPointerUpHandler,
                     public Engine::IScrollHandler {
public:
    MinimapPanel() : Panel(PanelType::MinimapPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnScroll(Engine::PointerEvent& event) override;

private:
    struct Finger {
        int Id;
        Engine::Vector2 Position;
    };

    // Once the chunks that are on their way have come.
    Engine::Routine ShowSurface();
    void FollowPlayer();
    // Null for one that isn't noted.
    std::optional<Finger>* FindFinger(int id);

    // Both stand outside of the panels' canvas.
    Engine::Ref<MinimapCamera> _cameraTemplate, _camera;
    Engine::Ref<Engine::SceneObject> _overlayCanvasTemplate, _overlayCanvas;

    Engine::Ref<IClientPlayerController> _player;
    MinimapSections _sections;
    float _startTime = 0;
    std::array<std::optional<Finger>, 2> _fingers;
    bool _zoom = false;  // from a pinch until all fingers are lifted
};

}  // namespace Vantor::Cubora
