#pragma once

namespace Vantor::Cubora {

// Loads the resources of blocks and creatures.
class ResourceManager {
public:
    ResourceManager();
};

}  // namespace Vantor::Cubora
