/*
 * Turns the mesh of a furniture piece into a model one block in size, keeps it by id and draws it
 * wherever a block refers to it. FitIntoBlock scales and turns the mesh in place; KeepFurniture
 * expects points around the block's centre, as FitIntoBlock leaves them, and stores them with the
 * side's own brightness divided out. All models share one store behind a lock, and readers get
 * shared ownership of what they find.
 */
#include "native/mesh/Furniture.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <shared_mutex>

#include "native/mesh/Pen.h"

namespace Vantor::NativePlugin::Meshing {
namespace {

constexpr int FurnitureIds = 256;

struct Store {
    std::shared_mutex lock;
    std::shared_ptr<const FurnitureModel> models[FurnitureIds];
};
Store& TheStore() {
    static Store store;
    return store;
}

/// Where the surface through a quad's four vertices looks.
Direction SideOf(const Vec* p) {
    // The cross product of the diagonals points outwards for corners that run clockwise. Only a
    // normal within about 8 degrees of an axis counts as a side; slanted and empty quads give
    // None.
    const Vec a = {p[2].x - p[0].x, p[2].y - p[0].y, p[2].z - p[0].z};
    const Vec b = {p[3].x - p[1].x, p[3].y - p[1].y, p[3].z - p[1].z};
    const float n[3] = {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    const float length = std::sqrt(n[0] * n[0] + n[1] * n[1] + n[2] * n[2]);
    auto unit = [&](float v) { return std::abs(v) > 0.99f * length ? (v > 0 ? 1 : -1) : 0; };
    return DirectionOf({unit(n[0]), unit(n[1]), unit(n[2])});
}

/// How bright it is where nothing shades it.
int FullLight(const Vec* quad) {
    // 60 is four cells at full light 15, the sum that a corner holds.
    return Shading::ForThread(ModelFloor).Of(SideOf(quad), Light::Of(60, 60)).b;
}

/// A piece is designed with its front to the east; an unturned block has its front to the south.
Vec FrontToSouth(const Vec& p) {
    return {p.z, p.y, -p.x};
}

}  // namespace

void FitIntoBlock(MeshBuffers& mesh, const MeshBuilderConfig& request) {
    const float size = float(request.customSize);
    const bool isFlipped = request.customFlip != 0;
    auto fit = [&](const Vec& p) -> Vec {
        // From cell centres to the cube's lowest corner.
        float x = p.x + 0.5f, z = p.z + 0.5f;
        if (isFlipped) x = size - x;
        // Each quarter turn takes (x, z) to (z, size - x): with size 16, (10, 4) becomes (4, 6).
        // Offsets are added afterwards, so they aren't turned.
        for (int turn = 0; turn < (request.customAngle & 3); turn++) std::swap(x, z), z = size - z;
        return {(x + float(request.customOffsX)) / size - 0.5f, (p.y + 0.5f) / size - 0.5f,
                (z + float(request.customOffsZ)) / size - 0.5f};
    };
    for (int quad = 0; quad + 3 < mesh.positions.Count(); quad += 4) {
        const int before = FullLight(&mesh.positions[quad]);
        for (int i = quad; i < quad + 4; i++) mesh.positions[i] = fit(mesh.positions[i]);
        // A mirrored face would look inwards: its corners go round the other way.
        if (isFlipped) {
            // Whole vertices change places, so the indices can stay as they are.
            std::swap(mesh.positions[quad + 1], mesh.positions[quad + 3]);
            std::swap(mesh.colours[quad + 1], mesh.colours[quad + 3]);
            std::swap(mesh.uvs[quad + 1], mesh.uvs[quad + 3]);
        }
        // Measured after the swap, because SideOf would take a mirrored quad for the opposite
        // side. The colours hold the old side's brightness: with 200 before and 150 after, 100
        // becomes 75.
        const int after = FullLight(&mesh.positions[quad]);
        for (int i = quad; i < quad + 4; i++) {
            Colour& colour = mesh.colours[i];
            colour.g = uint8_t(std::min(colour.g * after / before, 255));
            colour.b = uint8_t(std::min(colour.b * after / before, 255));
        }
    }
}

// Replaces what the id held; ids outside the store are ignored.
void KeepFurniture(int id, const MeshBuffers& mesh) {
    if (id < 0 || id >= FurnitureIds) return;
    auto model = std::make_shared<FurnitureModel>();
    model->vertices.reserve(size_t(mesh.positions.Count()));
    for (int quad = 0; quad + 3 < mesh.positions.Count(); quad += 4) {
        // Taken before the turn to the south, since the colours were made for the side the quad
        // had then.
        const int full = FullLight(&mesh.positions[quad]);
        Vec corners[4];
        std::transform(&mesh.positions[quad], &mesh.positions[quad] + 4, corners, FrontToSouth);
        const Direction side = SideOf(corners);
        for (int i = quad; i < quad + 4; i++) {
            const Vec& p = corners[i - quad];
            // Leaves only the shading: 90 where full light gives 180 is kept as 127.
            const int shade = mesh.colours[i].b * 255 / full;
            model->vertices.push_back(
                {{p.x + 0.5f, p.y + 0.5f, p.z + 0.5f}, mesh.uvs[i], side, uint8_t(std::min(shade, 255))});
        }
    }
    for (int layer = 0; layer < SubmeshCount; layer++)
        model->indices[layer].assign(mesh.indices[layer].begin(), mesh.indices[layer].end());
    // The model is built before locking, so readers wait only for the exchange.
    std::unique_lock guard(TheStore().lock);
    TheStore().models[id] = std::move(model);
}

void ForgetFurniture(int id) {
    std::unique_lock guard(TheStore().lock);
    for (int i = 0; i < FurnitureIds; i++)
        if (id == i || id == -1) TheStore().models[i] = nullptr;
}

// The caller's pointer keeps the model alive even if it is replaced or forgotten meanwhile; null
// when none is kept.
std::shared_ptr<const FurnitureModel> FindFurniture(int id) {
    std::shared_lock guard(TheStore().lock);
    return id >= 0 && id < FurnitureIds ? TheStore().models[id] : nullptr;
}

void DrawFurnitureBlock(Pen& pen) {
    if (pen.IsModel()) return;  // furniture inside a model would never end
    if (auto model = FindFurniture(pen.Cell()._decorId)) pen.DrawModel(*model);
}

}  // namespace Vantor::NativePlugin::Meshing
