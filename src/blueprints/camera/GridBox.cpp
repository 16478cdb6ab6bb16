/*
 * Collects the faces of one large box and of twelve thin beams along its edges in shared lists,
 * then hands them to a mesh. The large box has to go in first, because the second sub-mesh is
 * simply the rest of the triangle list after it.
 */
#include "blueprints/camera/GridBox.h"

#include <vector>

namespace Vantor::Cubora {

namespace {

constexpr float GridBoxGap = 0.01f;  // keeps its faces off those of the blocks
constexpr float HalfBeam = 0.045f;

struct BoxFaces {
    std::vector<Engine::Vector3> vertices;
    std::vector<Engine::Vector2> uv;
    std::vector<int> triangles;

    // `cells`: how often the picture repeats along each axis.
    void Add(Engine::Box box, Engine::Vector3 cells) {
        for (int axis = 0; axis < 3; axis++) {
            for (const float side : {-1.0f, 1.0f}) AddFace(box, cells, axis, side);
        }
    }

    void AddFace(Engine::Box box, Engine::Vector3 cells, int axis, float side) {
        // The index of the first new vertex is taken before any are added. Faces share no
        // vertices, so each can have its own picture coordinates.
        const int u = (axis + 1) % 3, v = (axis + 2) % 3, first = int(vertices.size());
        for (const Engine::Vector2 corner : {Engine::Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
            Engine::Vector3 way;
            way[axis] = side;
            way[u] = 2 * corner.x - 1;
            way[v] = 2 * corner.y - 1;
            vertices.push_back(box.centre + way * box.extents);
            // For a box of 3x2x5 cells, the faces across the first axis run to (2, 5).
            uv.push_back(corner * Engine::Vector2{cells[u], cells[v]});
        }
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
};

}  // namespace

Engine::Ref<Engine::Mesh> MakeGridBox(Engine::Vector3 size) {
    using Engine::Vector3;
    const Vector3 half = size / 2 + Vector3::One * GridBoxGap;
    BoxFaces faces;
    faces.Add({Vector3::Zero, half}, size);
    const size_t firstOfEdges = faces.triangles.size();
    for (int axis = 0; axis < 3; axis++) {
        Vector3 extents = Vector3::One * HalfBeam;
        // Adding to the beam's half width makes beams overlap at the corners: for one cell, 0.51 +
        // 0.045 = 0.555.
        extents[axis] += half[axis];
        for (const Engine::Vector2 edge : {Engine::Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
            Vector3 way;
            way[(axis + 1) % 3] = edge.x;
            way[(axis + 2) % 3] = edge.y;
            faces.Add({way * half, extents}, Vector3::Zero);
        }
    }

    auto mesh = Engine::Make<Engine::Mesh>();
    mesh->SetVertices(faces.vertices);
    mesh->SetUv(faces.uv);
    mesh->SetTriangles(faces.triangles);
    // The first sub-mesh keeps all triangles, so the beams are in both and can be drawn again with
    // another material.
    mesh->SetTriangles(std::span(faces.triangles).subspan(firstOfEdges), 1);
    return mesh;
}

}  // namespace Vantor::Cubora
