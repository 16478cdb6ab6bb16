#pragma once
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

enum class MeshQuality {
    Low = 0,     // a closed box for each run of pixels in a row
    Medium = 1,  // runs of equal extent become one box, without the sides that others cover
    High = 2,    // the fewest vertices: boxes share corners, and each straight edge is one side
};

// Makes a solid thing of a picture: each pixel that isn't wholly transparent becomes a column along z. The texture must
// be readable.
class PixelMeshBuilder {
public:
    explicit PixelMeshBuilder(MeshQuality quality) : _quality(quality) {}

    // A pixel is scale.x wide and scale.y high, the thing scale.z thick. For clouds each side has vertices of its own,
    // with its shade in their red; they are of Medium quality only. Null without a sprite.
    Engine::Ref<Engine::Mesh> BuildMesh(const Engine::Ref<Engine::Sprite>& sprite, Engine::Vector3 scale,
                                        bool forClouds = false) const;

private:
    MeshQuality _quality;
};

}  // namespace Vantor::Cubora
