/*
 * Leaves one layer out of the camera's culling mask for as long as the blur runs. EnableBlur and
 * DisableBlur therefore belong in pairs, and both need the components that OnCreate looked up.
 */
#include "ui/UICamera.h"

#include "engine/core/SceneObject.h"
#include "ui/ScreenHelpers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(UICamera);

void UICamera::OnCreate() {
    GetObject().KeepAcrossScenes();
    _camera = GetComponent<Engine::Camera>();
    _blurEffect = GetComponent<Engine::BlurEffect>();
}

void UICamera::EnableBlur(std::function<void(const Engine::Ref<Engine::RenderTarget>&)> onBlurTextureReady) {
    Helper::RemoveLayerFromCullingMask(*_camera, NonBluredUILayerName);
    _blurEffect->Enable(std::move(onBlurTextureReady));
}

void UICamera::DisableBlur() {
    _blurEffect->Disable();
    Helper::AddLayerToCullingMask(*_camera, NonBluredUILayerName);
}

}  // namespace Vantor::Cubora
