#pragma once

#include <optional>

#include "engine/maths/Maths.h"
#include "entities/movement/BlockCollisions.h"
#include "world/storage/VoxelCaster.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

// What the blocks made of one substep.
struct ConstrainResult {
    // What carries the body, and the last cell that was in its way, if any.
    VoxelPtr GroundPtr, ConstrainPtr;
    float HighestGround = 0;
    bool HitCeiling = false, HitWall = false;
};

// Finds floors and ceilings in columns of cells, for one body in one substep. A column is given by its cell below the
// level of the feet; all heights are those of the world.
class ColumnProbe {
public:
    using Vector3 = Engine::Vector3;

    // A body that was pushed out of a wall stays so far from it.
    static constexpr float Clearance = 0.01f;
    static constexpr float NoCeiling = 2000;

    struct Body {
        float radius, height;
        float maxStepUp;
        float startHeight;  // of its feet when the frame began
        bool keepsToEdges;  // it sneaks on the ground
    };

    ColumnProbe(const BlockCollisions& collisions, Body body) : body(body), _collisions(collisions) {}

    const Body body;

    // The top of what is in the feet's cell or the one below; else the bottom of that one.
    float FindGroundHeight(VoxelPtr column, Vector3 position) const;
    // The same by this cell alone; none where it carries nothing.
    std::optional<float> TopOf(VoxelPtr cell, Vector3 position) const;
    float FindCeilingHeight(VoxelPtr column, float feetHeight) const;
    // Whether it is there, with what lies beyond it.
    static bool IsOnShow(VoxelPtr column, Dir9 dir);
    // The ground that the body would have in a column that lies in this direction from its own; none for a wall. Moves
    // the position out of the panels of doors and trapdoors.
    std::optional<float> ComputeColumnConstrains(VoxelPtr column, Vector3& position, Dir9 dir, float ceiling) const;

    // Lowers a position whose head would be above the ceiling.
    void KeepBelow(float ceiling, VoxelPtr column, Vector3& position, ConstrainResult& result) const;
    // The body is stuck in this column: it isn't lifted out of it, and its ceiling means nothing.
    void StayStuck(VoxelPtr column, Vector3 position, float& ceiling, ConstrainResult& result) const;
    // Puts a position below the highest ground onto it. True when the feet have left the level that they were cast at.
    static bool Lift(int castLevel, Vector3& position, ConstrainResult& result);

    static float GetStairsLikeBlockHeight(const BlockData& block, Vector3i cell, Vector3 position);
    static float GetCauldronHeight(Vector3 position);

private:
    // What a cell is to a body at some position.
    struct Shape {
        enum Form { Nothing, Floor, Fence, Lid, Panel } form = Nothing;
        float bottom = 0, top = 0;         // within the cell
        Direction side = Direction::None;  // of a panel
        int thickness = 0;                 // of a panel, in sixteenths
    };
    Shape ShapeOf(VoxelPtr cell, Vector3 position) const;
    bool ReachesPanel(Direction side, Vector3 position) const;

    const BlockCollisions& _collisions;
};

// -1, 0 or 1 along x and z.
constexpr Vector2i StepOf(Dir9 dir) {
    constexpr Vector2i Steps[] = {{0, 0}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};
    return Steps[static_cast<size_t>(dir)];
}

}  // namespace Vantor::Cubora
