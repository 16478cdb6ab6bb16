/*
 * Keeps a sign parallel to the camera's picture from frame to frame, and can put a graphic into a
 * later render queue.
 */
#include "ui/hud/FacingSign.h"

#include "common/SceneCopies.h"
#include "engine/graphics/Material.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"

namespace Vantor::Cubora {

void FacingSign::OnStart() {
    auto player = IServiceLocator::Current().LocalPlayer();
    // A player without a camera falls back to the main camera here too.
    _camera = player && player->Camera() ? player->Camera()->MainCamera() : Engine::Camera::Main().Get();
}

void FacingSign::OnUpdate() {
    if (!IsVisible() || !_camera) return;
    // Not at the camera's place: a sign beside the middle of the picture would lean.
    const Engine::Transform& eye = _camera->GetTransform();
    GetTransform().SetRotation(Engine::Quat::LookRotation(-eye.Forward(), eye.Up()));
}

void FacingSign::DrawAfterTransparentThings(Engine::Graphic& graphic) {
    constexpr int Queue = 3002;
    Engine::Ref<Engine::Material> material = Utils::Copy(graphic.GetMaterial());
    // The queue is set on a copy, so graphics that share the material keep theirs.
    material->SetRenderQueue(Queue);
    graphic.SetMaterial(std::move(material));
}

}  // namespace Vantor::Cubora
