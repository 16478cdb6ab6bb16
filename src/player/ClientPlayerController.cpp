#include "player/ClientPlayerController.h"

#include "world/render/TextureAnimator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ClientPlayerController);

struct ClientPlayerController::Parts {
    std::unique_ptr<TextureAnimator> Textures;
};

ClientPlayerController::ClientPlayerController() : _parts(std::make_unique<Parts>()) {}
ClientPlayerController::~ClientPlayerController() = default;

void ClientPlayerController::Init(IServiceLocator* container, const std::string& id, const std::string&, int gender, bool) {
    _playerId = id;
    Gender = static_cast<uint8_t>(gender);
    _parts->Textures = std::make_unique<TextureAnimator>(container);
}

}  // namespace Vantor::Cubora
