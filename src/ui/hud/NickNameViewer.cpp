#include "ui/hud/NickNameViewer.h"

#include "common/GameUtils.h"
#include "engine/graphics/Material.h"
#include "engine/text/RichText.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NickNameViewer);

void NickNameViewer::OnStart() {
    constexpr int AfterTransparentThings = 3002;
    auto player = IServiceLocator::Current().LocalPlayer();
    _camera = player && player->Camera() ? player->Camera()->MainCamera() : Engine::Camera::Main().Get();
    Engine::Ref<Engine::Material> material = Utils::Copy(_nickName->GetMaterial());
    material->SetRenderQueue(AfterTransparentThings);
    _nickName->SetMaterial(std::move(material));
}

void NickNameViewer::OnUpdate() {
    if (IsVisible() && _camera) GetTransform().LookAt(_camera->GetTransform().Position());
}

void NickNameViewer::Init(const std::string& nickName, Orbweave::Team team) {
    _nickName->SetText(Utils::ToColorText(Engine::Escape(nickName), team));
}

}  // namespace Vantor::Cubora
