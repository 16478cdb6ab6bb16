#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The chat of server worlds.
class ChatManager {
public:
    explicit ChatManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
