#pragma once
#include "blueprints/camera/BlueprintMarker.h"
#include "engine/graphics/Camera.h"

namespace Vantor::Cubora {

// The scene's side of the blueprint camera. Its object is the pivot that the camera looks at, from an anchor on the
// pivot's up axis. The template is inactive.
class BlueprintCamera : public Engine::Component {
public:
    Engine::Ref<Engine::Camera> Camera;
    Engine::Ref<Engine::Transform> CameraAnchor;
    float Sensitivity = 1;  // degrees a pixel
    // Templates.
    Engine::Ref<Engine::MeshRenderer> BpMeshFilter;
    Engine::Ref<BlueprintMarker> MarkerTemplate;

    // While it is active.
    Engine::Event<> Updated, LateUpdated;

    void Fields(Engine::FieldList& fields) override;
    void OnUpdate() override { Updated.Raise(); }
    void OnLateUpdate() override { LateUpdated.Raise(); }
};

}  // namespace Vantor::Cubora
