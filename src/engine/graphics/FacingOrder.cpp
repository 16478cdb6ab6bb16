/*
 * Sorts triangles into bins by facing and slice with a counting sort, so that SeenFrom can answer
 * with one run of indices for each axis. The constructor fills `_starts`, and SeenFrom only reads
 * it.
 */
#include "engine/graphics/FacingOrder.h"

#include <algorithm>
#include <numeric>
#include <vector>

namespace Engine {

// A cell lies around its whole number. What is beyond the cells counts to the outermost slices.
int FacingOrder::SliceOf(float coordinate) {
    // 3.4 falls into slice 3 and 3.6 into slice 4.
    return coordinate > 0 ? static_cast<int>(std::min(coordinate + 0.5f, static_cast<float>(Slices - 1))) : 0;
}

int FacingOrder::BinOf(Vector3 a, Vector3 b, Vector3 c) {
    const Vector3 u = b - a, v = c - a;
    if (u.y == 0 && v.y == 0) return Bin(1, SliceOf(a.y), u.z * v.x > u.x * v.z);
    if (u.x == 0 && v.x == 0) return Bin(0, SliceOf(a.x), u.y * v.z > u.z * v.y);
    if (u.z == 0 && v.z == 0) return Bin(2, SliceOf(a.z), u.x * v.y > u.y * v.x);
    // Slanted faces share the middle bin of axis 0, which lies inside every run SeenFrom returns
    // for that axis.
    return Slices;
}

FacingOrder::FacingOrder(std::span<const Vector3> vertices, std::span<int> triangles, int first) {
    thread_local std::vector<int> unsorted;
    thread_local std::vector<uint8_t> binOfTriangle;
    unsorted.assign(triangles.begin(), triangles.end());
    binOfTriangle.resize(triangles.size() / 3);

    const int* corners = unsorted.data();
    for (uint8_t& bin : binOfTriangle) {
        bin = static_cast<uint8_t>(BinOf(vertices[corners[0]], vertices[corners[1]], vertices[corners[2]]));
        // Counted one place further on, so that the sums below turn each entry into its bin's
        // start.
        _starts[bin + 1] += 3;
        corners += 3;
    }
    std::partial_sum(_starts.begin(), _starts.end(), _starts.begin());

    auto next = _starts;
    corners = unsorted.data();
    for (uint8_t bin : binOfTriangle) {
        std::copy_n(corners, 3, &triangles[next[bin]]);
        next[bin] += 3;
        corners += 3;
    }
    for (int& start : _starts) start += first;
}

std::array<FacingOrder::Stretch, 3> FacingOrder::SeenFrom(Vector3 eye) const {
    std::array<Stretch, 3> seen;
    for (int axis = 0; axis < 3; axis++) {
        // An eye in slice 5 of axis 0 gets bins 11 to 29: faces along the axis from slices 5 to 0,
        // the slanted ones, and faces against it from slices 16 to 5.
        const int slice = SliceOf(eye[axis]), first = _starts[Bin(axis, slice, true)];
        seen[axis] = {first, _starts[Bin(axis, slice, false) + 1] - first};
    }
    return seen;
}

}  // namespace Engine
