#pragma once
#include <array>
#include <span>

#include "engine/maths/Maths.h"

namespace Engine {

// Triangles sorted by the way they face and how far out they stand, so that those which can face an eye lie in three
// stretches, and the others, about half, need not be drawn. For meshes that fill the cells 0 to 15 of each axis with
// mostly upright and level faces; slanted ones are always drawn.
class FacingOrder {
public:
    struct Stretch {
        int first, count;  // indices
    };

    // Sorts `triangles`, which begin at index `first` of their sub-mesh. Faces in one plane keep their order. Any
    // thread.
    FacingOrder(std::span<const Vector3> vertices, std::span<int> triangles, int first);

    // The eye is in the mesh's space.
    std::array<Stretch, 3> SeenFrom(Vector3 eye) const;

private:
    // The bins of an axis: what faces along it, from the last slice to the first; what is slanted; what faces against
    // it, from the last slice to the first again. So every eye sees a run of bins around the middle one.
    static constexpr int Slices = 17, BinsOfAxis = 2 * Slices + 1, Bins = 3 * BinsOfAxis;
    static int SliceOf(float coordinate);
    static int Bin(int axis, int slice, bool along) {
        return axis * BinsOfAxis + (along ? Slices - 1 : 2 * Slices) - slice;
    }
    static int BinOf(Vector3 a, Vector3 b, Vector3 c);

    std::array<int, Bins + 1> _starts{};
};

}  // namespace Engine
