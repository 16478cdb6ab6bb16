/*
 * Builds the flames of a fire cell from leaning sheets. AddFireBlockMeshData looks at the
 * neighbours to choose between ground, burning sides and ceiling. It calls the sheet builders once
 * for each winding, so that flames show from both sides.
 */
#include "world/spare/FireMeshData.h"

#include "common/Utils.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/render/shapes/CubeFaces.h"

namespace Vantor::Cubora::FireMeshData {

// How far the two ends of a sheet are from the centre of the cell.
struct Lean {
    float From, To;
};
constexpr Lean SideSheets[] = {{0.45f, 0.1f}, {0.35f, 0.25f}};
constexpr Lean CeilingSheet{0.45f, 0.15f};

void AddFireBlockMeshData(MeshData& mesh, const MeshCell& cell, const CellNeighbors& neighbors) {
    auto isFree = [&](Direction side) { return IsAirFire(neighbors[size_t(side)].ItemId()); };
    auto burns = [&](Direction side) { return !isFree(side) && BlockOf(neighbors[size_t(side)]).Flammability() > 0; };

    const bool isOnGround = !isFree(Direction::Down);
    if (isOnGround)
        for (bool invNorm : {false, true}) FaceDataDown(mesh, cell, {}, {.InvNorm = invNorm});
    for (Direction side : BoxSides)
        if (isOnGround || burns(side))
            for (bool invNorm : {false, true}) FaceDataSideFire(mesh, cell, side, invNorm);
    // A side wall that can't burn adds no flames yet still rules these sheets out, so such a fire
    // without ground gets no faces.
    if (!isFree(Direction::Up) && !isOnGround && std::ranges::all_of(BoxSides, isFree))
        for (bool invNorm : {false, true}) FaceDataUpFire(mesh, cell, invNorm);
}

void FaceDataUpFire(MeshData& mesh, const MeshCell& cell, bool invNorm) {
    for (bool risesEast : {false, true}) {
        Quad points = FaceOf(MeshBorders::Default, Direction::Up);
        // One sheet falls from 0.45 to 0.15 while the other rises, so they cross at 0.3 above the
        // middle of the cell.
        for (Engine::Vector3& point : points)
            point.y = (point.x > 0) == risesEast ? CeilingSheet.From : CeilingSheet.To;
        FaceData(mesh, cell, Direction::Up, points,
                 {.InvNorm = invNorm, .TileDirection = risesEast ? Direction::North : Direction::South});
    }
}

void FaceDataSideFire(MeshData& mesh, const MeshCell& cell, Direction side, bool invNorm) {
    const Engine::Vector3 outwards = Utils::ToV3(Utils::ToV3i(side));
    for (Lean sheet : SideSheets) {
        Quad points = FaceOf(MeshBorders::Default, side);
        // The face starts 0.5 from the centre, hence the subtraction: the first sheet's bottom
        // moves 0.05 inwards to 0.45, its top 0.4 inwards to 0.1.
        for (Engine::Vector3& point : points) point += outwards * ((point.y < 0 ? sheet.From : sheet.To) - 0.5f);
        FaceData(mesh, cell, side, points, {.InvNorm = invNorm});
    }
}

}  // namespace Vantor::Cubora::FireMeshData
