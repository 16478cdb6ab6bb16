/*
 * Builds one mesh of boxes, link lines and wave marks from the culler's data. Show runs each
 * section through the slice test, lets a Sketch collect vertices, colours and triangles, and gives
 * the finished mesh to a renderer that it makes when there is none. The order of the faces ties
 * the masks, Filtered and Sketch together, so it can't be changed in one place alone.
 */
#include "world/render/CullerGizmo.h"

#include "common/Utils.h"
#include "engine/graphics/Renderer.h"

namespace Vantor::Cubora {

namespace {

using Engine::Color32;
using Engine::Vector3;

constexpr int Faces = 6;
// Back, front, left, right, bottom, top.
constexpr Vector3 Outwards[Faces] = {{0, 0, -1}, {0, 0, 1}, {-1, 0, 0}, {1, 0, 0}, {0, -1, 0}, {0, 1, 0}};
constexpr float HalfSection = 8, HalfQuad = 6.5f, HalfLine = 0.04f, StubLength = 1;
constexpr Color32 BoxColour{255, 255, 255, 255}, LinkColour{255, 220, 40, 255}, WaveColour{255, 60, 200, 70};

// Clears the bits of the links to leave out. Bits follow the loops in Sketch::Links: 0 is back
// with itself, 1 to 5 back with the other faces, 6 front with itself, and so on up to 20. So 0x3E
// is bits 1 to 5, and a link of two faces goes as soon as either one is filtered.
uint32_t Filtered(uint32_t mask) {
    using Gizmo = CullerGizmo;
    if (!Gizmo::FilterEnabled) return mask;
    const std::pair<bool, uint32_t> filters[] = {
        {Gizmo::FilterAll, 0xFFFFFF},   {Gizmo::FilterSides, 0x148841}, {Gizmo::FilterBack, 0x3E},
        {Gizmo::FilterFront, 0x782},    {Gizmo::FilterLeft, 0x7084},    {Gizmo::FilterRight, 0x31108},
        {Gizmo::FilterBottom, 0x92210}, {Gizmo::FilterTop, 0xA4420},
    };
    for (auto [isOn, bits] : filters)
        if (isOn) mask &= ~bits;
    return mask;
}

bool IsInSlice(Vector3i section, Vector3i eye) {
    if (!CullerGizmo::SliceEnabled) return true;
    // The shift rounds down below zero too: x = -16 lies in chunk -1, and with the eye at x = 20,
    // in chunk 1, that is two steps off.
    const int steps[] = {(section.x >> 4) - (eye.x >> 4), (section.y >> 4) - (eye.y >> 4),
                         (section.z >> 4) - (eye.z >> 4)};
    return std::abs(steps[std::clamp(CullerGizmo::SlicePlane, 0, 2)]) <= CullerGizmo::SliceCount;
}

class Sketch {
public:
    void Box(Vector3 middle) {
        // Starting b at (a | 1) + 1 skips the opposite face and pairs already drawn: 4 + 4 + 2 + 2
        // gives the 12 edges.
        for (int a = 0; a < Faces; a++)
            for (int b = (a | 1) + 1; b < Faces; b++) {
                const Vector3 edge = middle + (Outwards[a] + Outwards[b]) * HalfSection;
                const Vector3 along = Cross(Outwards[a], Outwards[b]) * HalfSection;
                Line(edge - along, edge + along, BoxColour);
            }
    }
    void Links(Vector3 middle, uint32_t mask) {
        // The mask shifts once for each pair, drawn or not, so that bit and pair stay in step. A
        // face paired with itself gets a stub of one block outwards.
        for (int a = 0; a < Faces; a++)
            for (int b = a; b < Faces; b++, mask >>= 1) {
                const Vector3 to = Outwards[b] * (a == b ? HalfSection + StubLength : HalfSection);
                if (mask & 1) Line(middle + Outwards[a] * HalfSection, middle + to, LinkColour);
            }
    }
    void Wave(Vector3 middle, uint8_t mask) {
        for (int face = 0; face < Faces; face++) {
            if (!(mask >> face & 1)) continue;
            const Vector3 place = middle + Outwards[face] * HalfSection;
            // Two and four faces on lie the other two axes: for left (2) these are bottom (4) and
            // back (0).
            if (CullerGizmo::WavePlane)
                Quad(place, Outwards[(face + 2) % Faces] * HalfQuad, Outwards[(face + 4) % Faces] * HalfQuad,
                     WaveColour);
            if (CullerGizmo::WaveLine) Line(place, middle, WaveColour);
        }
    }
    Engine::Ref<Engine::Mesh> Finish() const {
        auto mesh = Engine::Make<Engine::Mesh>();
        mesh->SetVertices(_vertices);
        mesh->SetColors(_colours);
        mesh->SetTriangles(_triangles);
        return mesh;
    }

private:
    // Two crossed ribbons, to be seen from all sides.
    void Line(Vector3 from, Vector3 to, Color32 colour) {
        // No line drawn here runs along (1, 2, 3), where the cross product would be zero and give
        // no direction.
        const Vector3 half = (to - from) * 0.5f, across = Cross(half, Vector3(1, 2, 3)).Normalised();
        Quad(from + half, half, across * HalfLine, colour);
        Quad(from + half, half, Cross(half, across).Normalised() * HalfLine, colour);
    }
    void Quad(Vector3 middle, Vector3 a, Vector3 b, Color32 colour) {
        // Taken before the corners are added, as the triangles count from it.
        const int first = int(_vertices.size());
        _vertices.insert(_vertices.end(), {middle - a - b, middle - a + b, middle + a + b, middle + a - b});
        _colours.insert(_colours.end(), 4, colour);
        _triangles.insert(_triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }

    std::vector<Vector3> _vertices;
    std::vector<Color32> _colours;
    std::vector<int> _triangles;
};

}  // namespace

void CullerGizmo::Show(std::span<const Section> sections, Vector3i eye) {
    Sketch sketch;
    for (const Section& section : sections) {
        if (!IsInSlice(section.WorldPos, eye)) continue;
        // Cells are centred on their positions.
        const Vector3 middle = Utils::ToV3(section.WorldPos) + Vector3::One * (HalfSection - 0.5f);
        if (BoxesEnabled) sketch.Box(middle);
        sketch.Links(middle, Filtered(section.VisibilityMask));
        if (WaveEnabled) sketch.Wave(middle, section.WaveMask);
    }
    if (!_renderer) {
        _renderer = Engine::SceneObject::Create("CullerGizmo")->AddComponent<Engine::MeshRenderer>();
        _renderer->SetMaterial(Engine::Make<Engine::Material>("Sprite"));
    }
    _renderer->SetMesh(sketch.Finish());
}

void CullerGizmo::Clear() {
    // The field is emptied first, so a second Clear does nothing and the next Show makes a new
    // renderer.
    if (auto renderer = std::exchange(_renderer, {})) Engine::Destroy(&renderer->GetObject());
}

}  // namespace Vantor::Cubora
