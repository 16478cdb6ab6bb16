#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The templates of the creatures' views.
class TemplateManager {
public:
    TemplateManager(IServiceLocator* container, bool isPeer2PeerClient);
};

}  // namespace Vantor::Cubora
