#pragma once

namespace Vantor::Cubora {

// Builds the meshes of items.
class ItemMeshBuilder {
public:
    ItemMeshBuilder();
};

}  // namespace Vantor::Cubora
