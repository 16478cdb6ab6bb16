#pragma once

#include "engine/core/Component.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;

// The developers' tools that act on the local player.
class PlayerEditorToolsController : public Engine::Component {
public:
    void Init(IServiceLocator* container, ClientPlayerController* player);
};

}  // namespace Vantor::Cubora
