#pragma once
#include <memory>
#include <vector>

#include "native/mesh/MeshBuffers.h"

/// The players' furniture: small models that stand in one block each, kept by their id.
namespace Vantor::NativePlugin::Meshing {

struct FurnitureModel {
    struct Vertex {
        Vec point;  ///< inside the block, 0-1
        Uv uv;
        Direction side;  ///< where its surface looks, None for a slanted one
        uint8_t shade;   ///< how much of the light reaches it
    };
    std::vector<Vertex> vertices;
    std::vector<int32_t> indices[SubmeshCount];
};

/// Turns the mesh of a piece's cells into that of the block it stands in.
void FitIntoBlock(MeshBuffers& mesh, const MeshBuilderConfig& request);

void KeepFurniture(int id, const MeshBuffers& mesh);
/// All of it for -1.
void ForgetFurniture(int id);
std::shared_ptr<const FurnitureModel> FindFurniture(int id);

}  // namespace Vantor::NativePlugin::Meshing
