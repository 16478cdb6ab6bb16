#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/FacingOrder.h"
#include "engine/graphics/Gpu.h"
#include "engine/maths/Maths.h"

namespace Engine {

// Up to four bones of a vertex; the weights add up to 1.
struct BoneWeights {
    uint8_t bones[4] = {};
    float weights[4] = {1, 0, 0, 0};
};

// All of a mesh, put together on any thread, so that the main one need not copy it. Orders and solids are for meshes
// that are neither turned nor scaled.
struct MeshContent {
    struct Part {
        std::vector<int> triangles;
        std::vector<FacingOrder> orders;  // none, or how all triangles were sorted, in one run or two
    };
    std::vector<Vector3> vertices;
    std::vector<Color32> colors;
    std::vector<Vector2> uv;
    std::vector<Part> subMeshes;
    // Boxes through which nothing can be seen.
    std::vector<Box> solids;
};

// Triangles in sub-meshes, each drawn with a material of its own. The front of a triangle is clockwise as seen.
// The setters take a length with the data, so reused storage can be longer, and copy before they return.
//
// Files "X.mesh" are JSON, all lists flat: {"vertices": [x, y, z, ...], "uv": [u, v, ...], "colors": [r, g, b, a, ...]
// as bytes, "triangles": [[...], ...] one list a sub-mesh; for skinned meshes "bones": [4 a vertex], "weights": [4 a
// vertex], "bindPoses": [[16 numbers, columns first], ...]}. Only vertices and triangles are needed.
class Mesh final : public Asset {
public:
    // Empties the mesh. Without keeping the layout, the graphics side lets go of its buffers too.
    void Clear(bool keepLayout = false);
    void SetContent(MeshContent content);
    // Sets the number of vertices; other channels have to follow in the same length.
    void SetVertices(std::span<const Vector3> vertices);
    void SetUv(std::span<const Vector2> uv);
    // Can be replaced alone.
    void SetColors(std::span<const Color32> colours);
    void SetColors(std::span<const Color> colours);
    void SetNormals(std::span<const Vector3> normals);
    void SetBoneWeights(std::span<const BoneWeights> weights);
    // New ones are empty.
    void SetSubMeshCount(int count);
    // An index without its vertex is an error and leaves the sub-mesh empty. An unknown sub-mesh is added.
    void SetTriangles(std::span<const int> indices, int subMesh = 0);
    // Only the first so many indices count from now on, until the sub-mesh gets new ones.
    void SetIndexLimit(int subMesh, int count);
    // Smooth over shared vertices.
    void RecalculateNormals();

    int VertexCount() const { return _vertexCount; }
    int SubMeshCount() const { return static_cast<int>(_subMeshes.size()); }
    // 0 for an unknown sub-mesh, and while vertices are missing.
    int IndexCount(int subMesh) const;
    const Box& Bounds() const { return _bounds; }
    const std::vector<Box>& Solids() const { return _solids; }

    // For large meshes nobody reads back: the data goes once the graphics side has it. Set it before the data.
    void SetReadable(bool readable) { _readable = readable; }
    const std::vector<Vector3>& Vertices() const { return _vertices; }
    const std::vector<Vector2>& Uv() const { return _uv; }
    const std::vector<Color32>& Colors() const { return _colors; }
    const std::vector<Vector3>& Normals() const { return _normals; }
    const std::vector<BoneWeights>& Weights() const { return _weights; }
    const std::vector<int>& Triangles(int subMesh = 0) const { return _subMeshes.at(subMesh).indices; }

    bool HasBoneWeights() const { return _channels & 1u << Bones; }
    // For skinned meshes: from the mesh's space into that of each bone.
    const std::vector<Matrix4>& BindPoses() const { return _bindPoses; }
    void SetBindPoses(std::vector<Matrix4> poses) { _bindPoses = std::move(poses); }

    // Draws one sub-mesh with the program in use, at each place that this was given, and tells how many indices that
    // took. With an eye, in the space of a single mesh, sorted triangles that face away from it are left out.
    int Draw(int subMesh, int copies, std::optional<Vector3> eye = {}) const;
    bool HasFacingOrders(int subMesh) const { return !_subMeshes[subMesh].orders.empty(); }

private:
    enum Channel { Positions, Colours, Uvs, Bones, Weighting, ChannelCount };
    struct SubMesh {
        std::vector<int> indices;
        std::vector<FacingOrder> orders;
        int count = 0, first = 0, highest = -1, limit = INT32_MAX;
    };
    struct Buffers {
        Gpu::VertexArray array;
        Gpu::Buffer vertices, indices;
        int vertexCount = 0;
        unsigned channels = 0;  // that have room
        bool longIndices = false;
    };
    template <class T>
    void Take(std::vector<T>& channel, std::span<const T> values, unsigned channels, const char* what);
    void CheckTriangles(SubMesh& target, std::span<const int> indices);
    void OnRelease() override;
    void Upload() const;
    void UploadVertices() const;
    void UploadIndices() const;
    void DropData() const;
    int DrawFacing(const SubMesh& part, Vector3 eye) const;
    unsigned IndexType() const;
    const void* IndexAddress(int index) const;

    mutable std::vector<Vector3> _vertices, _normals;
    mutable std::vector<Vector2> _uv;
    mutable std::vector<Color32> _colors;
    mutable std::vector<BoneWeights> _weights;
    mutable std::vector<SubMesh> _subMeshes;
    std::vector<Matrix4> _bindPoses;
    std::vector<Box> _solids;
    Box _bounds;
    int _vertexCount = 0;
    bool _readable = true;
    unsigned _channels = 0;  // that have values
    mutable unsigned _stale = 0;
    mutable bool _staleIndices = false;
    mutable Buffers _buffers;
};

}  // namespace Engine
