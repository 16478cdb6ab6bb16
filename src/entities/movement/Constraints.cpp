#include "entities/movement/Constraints.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

constexpr int AxisX = 0, AxisZ = 2;
// From the middle of a wall's cell to where a body's side stops.
constexpr float ConstrainOffset = 0.5f + ColumnProbe::Clearance;
// The part of its radius by which a sneaking body's middle may pass an edge.
constexpr float SneakOverhang = 0.48f;

Vector3 PlaceOf(VoxelPtr cell) {
    return Utils::ToV3(cell.WorldPos());
}

// What both kinds of bodies know during a substep.
class Constraint {
protected:
    Constraint(const ColumnProbe& probe, VoxelPtr below, Dir9 direction, Vector3& position)
        : _probe(probe),
          _step(Utils::ToV3(StepOf(direction), 0)),
          _position(position),
          _ceiling(probe.FindCeilingHeight(below, position.y)),
          _result{.GroundPtr = below, .HighestGround = probe.FindGroundHeight(below, position)} {}

    // The part of the direction along one axis.
    Dir9 Along(int axis) const {
        if (axis == AxisX) return _step.x < 0 ? Dir9::Left : Dir9::Right;
        return _step.z < 0 ? Dir9::Back : Dir9::Forward;
    }

    std::optional<float> GroundOf(VoxelPtr column, Dir9 dir) {
        return _probe.ComputeColumnConstrains(column, _position, dir, _ceiling);
    }

    // Back along the axis, to this distance from the cell.
    void PushOut(VoxelPtr wall, int axis, float distance) {
        _position[axis] = PlaceOf(wall)[axis] - _step[axis] * (ConstrainOffset + distance);
        _result.ConstrainPtr = wall;
    }

    // The axis of the shorter way out of a cell that lies ahead along both.
    int NearerExit(VoxelPtr wall) const {
        const Vector3 ahead = (PlaceOf(wall) - _position) * _step;
        return ahead.z > ahead.x ? AxisZ : AxisX;
    }

    void StandOn(VoxelPtr column, float ground) {
        if (ground <= _result.HighestGround) return;
        _result.GroundPtr = column;
        _result.HighestGround = ground;
    }

    const ColumnProbe& _probe;
    const Vector3 _step;
    Vector3& _position;
    float _ceiling;
    ConstrainResult _result;
};

class CircleConstraint : Constraint {
public:
    CircleConstraint(const ColumnProbe& probe, VoxelsQuad& quad, Vector3& position)
        : Constraint(probe, quad.Main, quad.QuadDir, position), _quad(quad) {}

    // Later columns see the position as earlier ones have pushed it.
    ConstrainResult Run() {
        _probe.KeepBelow(_ceiling, _quad.Main, _position, _result);
        if (const auto ground = GroundOf(_quad.Main, Dir9::Zero))
            StandOn(_quad.Main, *ground);
        else
            _probe.StayStuck(_quad.Main, _position, _ceiling, _result);

        const bool isFreeAlongX = _step.x != 0 && MeetSide(_quad.Horizontal, AxisX);
        const bool isFreeAlongZ = _step.z != 0 && MeetSide(_quad.Vertical, AxisZ);
        if (isFreeAlongX && isFreeAlongZ) MeetCorner();

        if (ColumnProbe::Lift(_quad.Main.LocalY(), _position, _result)) _quad.MoveUp();
        return _result;
    }

private:
    // False for a wall.
    bool MeetSide(VoxelPtr column, int axis) {
        const auto ground = GroundOf(column, Along(axis));
        if (!ground) {
            Block(column, axis);
            return false;
        }
        if (HangsOverEdge(*ground)) KeepToEdge(axis);
        StandOn(column, *ground);
        return true;
    }

    // The corner counts as soon as both edges are reached: walls push the body out as a square, and it would tremble
    // if it met them as a circle.
    void MeetCorner() {
        const VoxelPtr column = _step.x < 0 ? _quad.Vertical.GetLeft() : _quad.Vertical.GetRight();
        const auto ground = GroundOf(column, _quad.QuadDir);
        if (!ground) return Block(column, column.HasValue() ? NearerExit(column) : AxisX);
        if (HangsOverEdge(*ground)) {
            KeepToEdge(AxisX);
            KeepToEdge(AxisZ);
        }
        StandOn(column, *ground);
    }

    // Measured from the body's own cell, since the wall may be a column that isn't loaded.
    void Block(VoxelPtr wall, int axis) {
        PushOut(_quad.Main, axis, _probe.body.radius - 1);
        _result.ConstrainPtr = wall;
        _result.HitWall = true;
    }

    bool HangsOverEdge(float ground) const {
        return _probe.body.keepsToEdges && ground > _result.HighestGround &&
               _position.y - _result.HighestGround >= 0.99f;
    }

    void KeepToEdge(int axis) {
        const float limit = PlaceOf(_quad.Main)[axis] + _step[axis] * (0.5f - SneakOverhang * _probe.body.radius);
        _position[axis] = _step[axis] < 0 ? std::min(_position[axis], limit) : std::max(_position[axis], limit);
    }

    VoxelsQuad& _quad;
};

class SquareConstraint : Constraint {
public:
    SquareConstraint(const ColumnProbe& probe, const LeadingCorner& corner, Vector3& position)
        : Constraint(probe, corner.middle, corner.direction, position), _corner(corner) {}

    ConstrainResult Run() {
        _probe.KeepBelow(_ceiling, _corner.cell, _position, _result);
        MeetCorner();
        _cellsX = FurtherCells(AxisX);
        _cellsZ = FurtherCells(AxisZ);
        const Step side = MeetEdge(AxisX), front = MeetEdge(AxisZ);
        FindSupport();
        if (side.column.HasValue() || front.column.HasValue() || _corner.isRising) {
            const float ceiling = CeilingOverBody();
            _probe.KeepBelow(ceiling, _corner.cell, _position, _result);
            _result.HighestGround = std::min(_result.HighestGround, ceiling - _probe.body.height);
            Climb(side, AxisX, ceiling);
            Climb(front, AxisZ, ceiling);
        }
        ColumnProbe::Lift(_corner.cell.LocalY(), _position, _result);
        return _result;
    }

private:
    // Higher ground under a leading edge.
    struct Step {
        VoxelPtr column;
        float ground = 0;
    };

    void MeetCorner() {
        if (const auto ground = GroundOf(_corner.cell, Dir9::Zero)) return StandOn(_corner.cell, *ground);
        _probe.StayStuck(_corner.cell, _position, _ceiling, _result);
        PushOut(_corner.cell, NearerExit(_corner.cell), 0);
    }

    // How many cells the body covers behind the corner's.
    int FurtherCells(int axis) const {
        const float rear = _position[axis] - _step[axis] * 2 * _probe.body.radius;
        return std::abs(Engine::RoundToInt(rear) - Engine::RoundToInt(PlaceOf(_corner.cell)[axis]));
    }

    VoxelPtr CellBehind(int alongX, int alongZ) const {
        return _corner.cell.GetToDirection({-int(_step.x) * alongX, 0, -int(_step.z) * alongZ});
    }

    // The edge that leads along this axis.
    Step MeetEdge(int axis) {
        Step step{{}, _result.HighestGround};
        for (int i = 1; i <= (axis == AxisX ? _cellsZ : _cellsX); i++) {
            const VoxelPtr column = axis == AxisX ? CellBehind(0, i) : CellBehind(i, 0);
            const auto ground = GroundOf(column, Along(axis));
            if (!ground) {
                Refuse(column, axis);
                return {};
            }
            if (*ground > step.ground) step = {column, *ground};
        }
        return step;
    }

    // Land that isn't on show yet only stops the body: pushed back in each frame, it would end up behind its fence.
    void Refuse(VoxelPtr column, int axis) {
        if (ColumnProbe::IsOnShow(column, Along(axis)))
            PushOut(_corner.cell, axis, 0);
        else
            _position[axis] = _corner.start[axis];
        _result.ConstrainPtr = column;
    }

    template <class Visit>
    void ForEachInnerCell(Visit visit) const {
        for (int z = 1; z <= _cellsZ; z++)
            for (int x = 1; x <= _cellsX; x++) visit(CellBehind(x, z));
    }

    // What lies under the rest of the body carries it, but never lifts it higher than it was.
    void FindSupport() {
        if (_result.HighestGround >= _position.y) return;
        const float highest = std::max(_position.y, _probe.body.startHeight);
        ForEachInnerCell([&](VoxelPtr column) {
            const float ground = _probe.FindGroundHeight(column, _position);
            if (ground <= highest) StandOn(column, ground);
        });
    }

    float CeilingOverBody() const {
        float ceiling = ColumnProbe::NoCeiling;
        ForEachInnerCell([&](VoxelPtr column) {
            const float own = _probe.FindCeilingHeight(column, _position.y);
            if (own - _probe.body.height >= _probe.body.startHeight) ceiling = std::min(ceiling, own);
        });
        return ceiling;
    }

    void Climb(const Step& step, int axis, float ceiling) {
        if (!step.column.HasValue()) return;
        if (step.ground > ceiling - _probe.body.height)
            Refuse(step.column, axis);
        else
            StandOn(step.column, step.ground);
    }

    const LeadingCorner& _corner;
    int _cellsX = 0, _cellsZ = 0;
};

}  // namespace

ConstrainResult ConstrainCircle(const ColumnProbe& probe, VoxelsQuad& quad, Vector3& position) {
    return CircleConstraint(probe, quad, position).Run();
}

ConstrainResult ConstrainSquare(const ColumnProbe& probe, const LeadingCorner& corner, Vector3& position) {
    return SquareConstraint(probe, corner, position).Run();
}

}  // namespace Vantor::Cubora
