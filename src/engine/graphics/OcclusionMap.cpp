#include "engine/graphics/OcclusionMap.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine {

namespace {

// What is nearer than this hides nothing and is never hidden.
constexpr float NearestSolid = 0.5f;

// Four pixels at once. A row's last four may reach beyond its end, and are masked there.
using Four = float __attribute__((vector_size(16), aligned(4)));
constexpr Four Lanes{0, 1, 2, 3};

// A face with one corner cut off has five.
struct Outline {
    Vector2 points[5];
    int count = 0;
};

Outline OutlineOf(const Vector3 (&corners)[4]) {
    Outline outline;
    for (int i = 0; i < 4; i++) {
        const Vector3 a = corners[i], b = corners[(i + 1) % 4];
        if (a.z >= NearestSolid) outline.points[outline.count++] = a.XY() / a.z;
        if ((a.z >= NearestSolid) == (b.z >= NearestSolid)) continue;
        if (outline.count == 5) return {};  // rounding, where a face lies in the cut
        outline.points[outline.count++] = (a + (b - a) * ((NearestSolid - a.z) / (b.z - a.z))).XY() / NearestSolid;
    }
    return outline;
}

// The first of `count` pixels whose centre lies beyond a place, which counts from their middle.
int PixelAfter(float place, int count) {
    return static_cast<int>(std::clamp(place + static_cast<float>(count + 1) / 2, 0.0f, static_cast<float>(count)));
}
float CentreOf(int pixel, int count) {
    return static_cast<float>(pixel) - static_cast<float>(count - 1) / 2;
}

}  // namespace

void OcclusionMap::Begin(Vector3 eye, Quat rotation, Vector2 halfView) {
    _eye = eye;
    _pixelSize = {2 * halfView.x / Width, 2 * halfView.y / Height};
    const Vector3 right = rotation * Vector3::Right, up = rotation * Vector3::Up, forward = rotation * Vector3::Forward;
    for (int axis = 0; axis < 3; axis++)
        _seen[axis] = {right[axis] / _pixelSize.x, up[axis] / _pixelSize.y, forward[axis]};
    _isEmpty = true;
}

// `slope`: the nearness at a place of the picture is slope.x * x + slope.y * y + slope.z.
template <class Visit>
bool OcclusionMap::ForEachRowOfFace(const Vector3 (&corners)[4], Vector3 slope, Visit&& visit) const {
    const Outline outline = OutlineOf(corners);
    float sides[2][Height];
    int low = Height, high = 0;
    for (int i = 0; i < outline.count; i++) {
        Vector2 from = outline.points[i], to = outline.points[i + 1 < outline.count ? i + 1 : 0];
        const bool falls = to.y < from.y;
        if (falls) std::swap(from, to);
        const int first = PixelAfter(from.y, Height), end = PixelAfter(to.y, Height);
        if (first == end) continue;
        const float lean = (to.x - from.x) / (to.y - from.y);
        for (int y = first; y < end; y++) sides[falls][y] = from.x + (CentreOf(y, Height) - from.y) * lean;
        low = std::min(low, first);
        high = std::max(high, end);
    }
    for (int y = low; y < high; y++) {
        const auto [left, right] = std::minmax(sides[0][y], sides[1][y]);
        const int first = PixelAfter(left, Width), end = PixelAfter(right, Width);
        const float nearness = slope.x * CentreOf(first, Width) + slope.y * CentreOf(y, Height) + slope.z;
        if (first < end && !visit(Row{y * Width + first, end - first, nearness, slope.x})) return false;
    }
    return true;
}

template <class Visit>
bool OcclusionMap::ForEachRow(const Box& box, Visit&& visit) const {
    const Vector3 centre = box.centre - _eye, middle = Seen(centre);
    for (int axis = 0; axis < 3; axis++) {
        const float outwards = centre[axis] > 0 ? -box.extents[axis] : box.extents[axis],
                    plane = centre[axis] + outwards;
        if (plane * centre[axis] <= 0) continue;  // the eye is between the two faces
        const int b = (axis + 1) % 3, c = (axis + 2) % 3;
        const Vector3 face = middle + _seen[axis] * outwards, u = _seen[b] * box.extents[b],
                      v = _seen[c] * box.extents[c];
        const Vector3 slope =
            _seen[axis] * Vector3(_pixelSize.x * _pixelSize.x, _pixelSize.y * _pixelSize.y, 1) / plane;
        if (!ForEachRowOfFace({face - u - v, face + u - v, face + u + v, face - u + v}, slope, visit)) return false;
    }
    return true;
}

void OcclusionMap::AddSolid(const Box& box) {
    if (std::exchange(_isEmpty, false)) _nearness.assign(Width * Height + 3, 0);
    ForEachRow(box, [&](Row row) {
        for (int i = 0; i < row.count; i += 4) {
            Four& pixels = reinterpret_cast<Four&>(_nearness[row.first + i]);
            const Four places = Lanes + static_cast<float>(i), nearness = row.nearness + row.step * places;
            pixels = ((places < static_cast<float>(row.count)) & (nearness > pixels)) ? nearness : pixels;
        }
        return true;
    });
}

bool OcclusionMap::Hides(const Box& box) const {
    if (_isEmpty) return false;
    // Grown by a pixel, so that no tip of it slips between their centres.
    const Vector3 way = box.centre - _eye;
    const float farthest = way.Length() + box.extents.Length();
    const Box grown(box.centre, box.extents + Vector3::One * (farthest * std::max(_pixelSize.x, _pixelSize.y)));
    // The corners of the nearest plane are farther from the eye than its middle.
    const float reach = NearestSolid * Vector3(_pixelSize.x * Width / 2, _pixelSize.y * Height / 2, 1).Length();
    if (Box(grown.centre, grown.extents + Vector3::One * reach).Contains(_eye)) return false;
    return ForEachRow(grown, [&](Row row) {
        for (int i = 0; i < row.count; i++)
            if (_nearness[row.first + i] <= row.nearness + row.step * static_cast<float>(i)) return false;
        return true;
    });
}

}  // namespace Engine
