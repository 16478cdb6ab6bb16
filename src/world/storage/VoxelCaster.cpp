#include "world/storage/VoxelCaster.h"

#include "common/Utils.h"

namespace Vantor::Cubora {

namespace {

constexpr int Unit = 1024, BlockBits = 10;

int ToFixed(float value) {
    return MathHelper::Truncate(value * Unit);
}

// The edge of its cell that the circle reaches: -1 the low one, 1 the high one, 0 none.
int EdgeReached(int offset, int radius) {
    return offset < radius ? -1 : offset + radius > Unit ? 1 : 0;
}

int64_t Square(int64_t value) {
    return value * value;
}

// Steps along the long axis of a way, and along the short one wherever its boundary is crossed first. Both axes run
// upwards, and the long one is at least as long.
template <class MoveLong, class MoveShort>
void Walk(int startLong, int endLong, int startShort, int endShort, MoveLong moveLong, MoveShort moveShort) {
    const int64_t length = int64_t(endLong) - startLong, width = int64_t(endShort) - startShort;
    // How far into the cell of the short axis the next boundary of the long one is, in parts of the length.
    int64_t into =
        (width * (Unit - (startLong & (Unit - 1))) >> BlockBits) + ((startShort & (Unit - 1)) * length >> BlockBits);
    for (int64_t next = (int64_t(startLong) + Unit) & ~int64_t(Unit - 1); next < endLong; next += Unit) {
        if (into >= length) {
            moveShort();
            into -= length;
        }
        moveLong();
        into += width;
    }
    if ((width * (endLong & (Unit - 1)) >> BlockBits) - width + into >= length && length > 0) moveShort();
}

}  // namespace

void VoxelsQuad::MoveUp() {
    Main.GoUp();
    for (VoxelPtr* cell : {&Horizontal, &Vertical, &Diagonal})
        if (cell->HasValue()) cell->GoUp();
}

VoxelsQuad VoxelCaster::CirclecastSmall(Engine::Vector3 origin, float radius, IServiceLocator& container) {
    static constexpr Dir9 Directions[3][3] = {{Dir9::BackLeft, Dir9::Left, Dir9::ForwardLeft},
                                              {Dir9::Back, Dir9::Zero, Dir9::Forward},
                                              {Dir9::BackRight, Dir9::Right, Dir9::ForwardRight}};
    const auto middle = [](float at) { return Wrapping::Add(ToFixed(at), Unit / 2); };
    const int x = middle(origin.x), y = middle(origin.y), z = middle(origin.z);
    VoxelsQuad quad;
    quad.Main = VoxelPtr(container, Vector3i(x >> BlockBits, y >> BlockBits, z >> BlockBits));
    if (!quad.Main.HasValue()) return quad;

    const int r = ToFixed(radius), fromX = x & (Unit - 1), fromZ = z & (Unit - 1);
    quad.XMod = int16_t(fromX);
    quad.ZMod = int16_t(fromZ);
    const int edgeX = EdgeReached(fromX, r), edgeZ = EdgeReached(fromZ, r);
    quad.QuadDir = Directions[edgeX + 1][edgeZ + 1];
    if (edgeX) quad.Horizontal = edgeX < 0 ? quad.Main.GetLeft() : quad.Main.GetRight();
    if (edgeZ) quad.Vertical = edgeZ < 0 ? quad.Main.GetBack() : quad.Main.GetForward();
    if (edgeX && quad.Vertical.HasValue()) {
        int64_t toCorner = Square(edgeX < 0 ? fromX : Unit - fromX) + Square(edgeZ < 0 ? fromZ : Unit - fromZ);
        if (toCorner < Square(r)) quad.Diagonal = edgeX < 0 ? quad.Vertical.GetLeft() : quad.Vertical.GetRight();
    }
    return quad;
}

void VoxelCaster::RaycastXZ2(Engine::Vector3 start, Engine::Vector3 end,
                             const std::function<void(const VoxelPtr&)>& callback, IServiceLocator& container) {
    VoxelPtr cell(container, Utils::ToV3i(start));
    callback(cell);
    auto by = [&](void (VoxelPtr::*step)()) {
        return [&callback, &cell, step] {
            (cell.*step)();
            callback(cell);
        };
    };
    int x = ToFixed(start.x + 0.5f), toX = ToFixed(end.x + 0.5f);
    int z = ToFixed(start.z + 0.5f), toZ = ToFixed(end.z + 0.5f);
    auto moveX = by(toX > x ? &VoxelPtr::GoRight : &VoxelPtr::GoLeft);
    auto moveZ = by(toZ > z ? &VoxelPtr::GoForward : &VoxelPtr::GoBack);
    if (toX <= x) x = -x, toX = -toX;
    if (toZ <= z) z = -z, toZ = -toZ;
    if (int64_t(toX) - x > int64_t(toZ) - z)
        Walk(x, toX, z, toZ, moveX, moveZ);
    else
        Walk(z, toZ, x, toX, moveZ, moveX);
}

}  // namespace Vantor::Cubora
