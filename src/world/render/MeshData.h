#pragma once

namespace Vantor::Cubora {

// The pooled mesh of a section, an item or a model.
class MeshData {
public:
    int VertexCount() const;
    // Back into its pool.
    void Dispose();
};

}  // namespace Vantor::Cubora
