#pragma once
#include <span>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"

namespace Engine {

// Up to four bones of a vertex; the weights add up to 1.
struct BoneWeights {
    uint8_t bones[4] = {};
    float weights[4] = {1, 0, 0, 0};
};

// Triangles in sub-meshes, each drawn with a material of its own. The front of a triangle is clockwise as seen.
// The setters take a length with the data, so reused storage can be longer, and copy before they return.
class Mesh final : public Asset {
public:
    ~Mesh() override;

    // Empties the mesh. Keeping the layout saves the graphics side's buffers for the next content.
    void Clear(bool keepLayout = false);
    // Sets the number of vertices; other channels have to follow in the same length.
    void SetVertices(std::span<const Vector3> vertices);
    void SetUv(std::span<const Vector2> uv);
    // Can be replaced alone.
    void SetColors(std::span<const Color32> colours);
    void SetColors(std::span<const Color> colours);
    void SetNormals(std::span<const Vector3> normals);
    void SetBoneWeights(std::span<const BoneWeights> weights);
    void SetSubMeshCount(int count);
    // An index without its vertex is an error and leaves the sub-mesh empty. Setting an unknown sub-mesh adds it.
    void SetTriangles(std::span<const int> indices, int subMesh = 0);
    // Smooth over shared vertices.
    void RecalculateNormals();

    int VertexCount() const { return _vertexCount; }
    int SubMeshCount() const { return static_cast<int>(_subMeshes.size()); }
    int IndexCount(int subMesh) const { return _subMeshes.at(subMesh).count; }
    Box Bounds() const;

    // Kept in memory unless `DropData` was called.
    const std::vector<Vector3>& Vertices() const { return _vertices; }
    const std::vector<Vector2>& Uv() const { return _uv; }
    const std::vector<Color32>& Colors() const { return _colors; }
    const std::vector<Vector3>& Normals() const { return _normals; }
    const std::vector<BoneWeights>& Weights() const { return _weights; }
    std::vector<int> Triangles(int subMesh = 0) const;
    // For large meshes nobody reads back: the data goes once the graphics side has it.
    void SetReadable(bool readable) { _readable = readable; }

    // For skinned meshes: from the mesh's space into that of each bone.
    const std::vector<Matrix4>& BindPoses() const { return _bindPoses; }
    void SetBindPoses(std::vector<Matrix4> poses) { _bindPoses = std::move(poses); }

    // Rises with every change of shape.
    uint32_t Version() const { return _version; }

    static Ref<Mesh> Quad();

private:
    friend class DrawContext;
    enum Channel { Positions = 1, Uvs = 2, Colours = 4, NormalChannel = 8, WeightChannel = 16, Indices = 32 };
    struct SubMesh {
        std::vector<int> indices;
        int first = 0, count = 0;
    };
    void OnRelease() override;
    void Upload() const;

    std::vector<Vector3> _vertices, _normals;
    std::vector<Vector2> _uv;
    std::vector<Color32> _colors;
    std::vector<BoneWeights> _weights;
    std::vector<SubMesh> _subMeshes;
    std::vector<Matrix4> _bindPoses;
    int _vertexCount = 0;
    bool _readable = true;
    uint32_t _version = 0;
    mutable Box _bounds;
    mutable bool _boundsStale = false;
    mutable int _stale = 0;  // channels that await upload
    struct Buffers;
    mutable Buffers* _buffers = nullptr;
};

}  // namespace Engine
