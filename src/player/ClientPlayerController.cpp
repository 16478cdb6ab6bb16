#include "player/ClientPlayerController.h"

#include "world/render/TextureAnimator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ClientPlayerController);

void ClientPlayerController::Init(IServiceLocator* container, const std::string& id, const std::string& nickName,
                                  int gender, bool canWrite) {
    _playerId = id;
    InitBody(nickName, gender, canWrite);
    _textureAnimator = std::make_shared<TextureAnimator>(container);
}

std::string ClientPlayerController::PlayerId() const {
    return _playerId;
}

}  // namespace Vantor::Cubora
