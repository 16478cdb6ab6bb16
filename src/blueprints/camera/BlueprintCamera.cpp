/*
 * Binds the names of the template's fields to members, so that an instantiated rig carries its
 * references and sensitivity.
 */
#include "blueprints/camera/BlueprintCamera.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintCamera);

void BlueprintCamera::Fields(Engine::FieldList& fields) {
    fields("camera", Camera)("cameraAnchor", CameraAnchor)("sensitivity", Sensitivity);
    fields("bpMeshFilter", BpMeshFilter)("markerTemplate", MarkerTemplate);
}

}  // namespace Vantor::Cubora
