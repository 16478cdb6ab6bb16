#pragma once
#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "ui/inventory/furniture/Grid.h"

namespace Vantor::Cubora {

// A stage apart from the world, on which a piece of furniture stands in the cube from (0, 0, 0) to (1, 1, 1).
class FurniturePreview : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    // `size`: cells along an edge of the cube.
    void SetMesh(Engine::Ref<Engine::Mesh> mesh, std::vector<Engine::Ref<Engine::Material>> materials, int size);
    void SetViewDirection(Engine::Vector3 direction);
    // From now on the view is drawn into it.
    Engine::Ref<Engine::Texture> CreatePicture(int side);
    // The piece alone, as large as the picture allows.
    Engine::Ref<Engine::Texture> CreateIcon();

private:
    void AimIconCamera();

    Engine::Ref<Engine::MeshRenderer> _meshRenderer;
    Engine::Ref<Engine::Camera> _camera2D, _iconCamera;
    std::vector<Engine::Ref<Grid>> _sides;
    int _iconSize = 128;
};

}  // namespace Vantor::Cubora
