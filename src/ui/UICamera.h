#pragma once
#include <functional>

#include "engine/core/Component.h"
#include "engine/graphics/Camera.h"

namespace Vantor::Cubora {

// Draws the panels, and blurs what lies behind one.
class UICamera : public Engine::Component {
public:
    static constexpr const char *NonBluredUILayerName = "NonBluredUI", *UILayerName = "UI";

    void OnCreate() override;

    Engine::Camera& Camera() const { return *_camera; }
    void ChangeFlags(Engine::Camera::ClearMode mode) { _camera->SetClearMode(mode); }
    // The next frame leaves out the layer NonBluredUI and hands over its blurred picture, which ends with the call.
    void EnableBlur(std::function<void(const Engine::Ref<Engine::RenderTarget>&)> onBlurTextureReady);
    void DisableBlur();

private:
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::BlurEffect> _blurEffect;
};

}  // namespace Vantor::Cubora
