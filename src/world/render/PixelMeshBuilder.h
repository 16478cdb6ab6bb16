#pragma once
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Sprite.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// Low: a closed box for each run of pixels in a row. Medium: runs of equal extent become one box, without the sides
// that others cover. High: the fewest vertices; boxes share corners, and each straight edge is one side.
NAMED_ENUM(MeshQuality, int32_t, Low = 0, Medium = 1, High = 2)

// Makes a solid thing of a picture: each pixel that isn't wholly transparent becomes a column along z. The texture must
// be readable.
class PixelMeshBuilder {
public:
    // With an unknown quality it builds nothing.
    explicit PixelMeshBuilder(MeshQuality quality);
    MeshQuality Quality() const { return _quality; }

    // A pixel is scale.x wide and scale.y high, the thing scale.z thick. Normals that aren't recalculated point out of
    // the corners. For clouds each side has vertices of its own, with its shade in their red; they are of Medium
    // quality only. Null without a sprite.
    Engine::Ref<Engine::Mesh> BuildMesh(const Engine::Ref<Engine::Sprite>& sprite, Engine::Vector3 scale,
                                        bool recalcNormals = true, bool forClouds = false) const;

private:
    MeshQuality _quality;
};

}  // namespace Vantor::Cubora
