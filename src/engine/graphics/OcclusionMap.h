#pragma once
#include <vector>

#include "engine/maths/Maths.h"

namespace Engine {

// A coarse picture of how near solid things are, painted by the processor: what lies behind them need not be drawn.
// Gaps narrower than one of its pixels may count as closed, so solids should be a few units wide.
class OcclusionMap {
public:
    // `halfView`: half the width and height of what the eye sees at the distance 1.
    void Begin(Vector3 eye, Quat rotation, Vector2 halfView);
    void AddSolid(const Box& box);
    bool Hides(const Box& box) const;

private:
    static constexpr int Width = 160, Height = 96;
    // Pixels of one row. Nearness is 1 / depth, which changes evenly along a face.
    struct Row {
        int first, count;
        float nearness, step;
    };
    // Both stop once `visit` returns false, and tell whether it never did.
    template <class Visit>
    bool ForEachRow(const Box& box, Visit&& visit) const;
    template <class Visit>
    bool ForEachRowOfFace(const Vector3 (&corners)[4], Vector3 slope, Visit&& visit) const;
    // To x and y in pixels from the middle, both times the depth, and the depth.
    Vector3 Seen(Vector3 way) const { return _seen[0] * way.x + _seen[1] * way.y + _seen[2] * way.z; }

    Vector3 _eye;
    Vector3 _seen[3];    // the world's axes
    Vector2 _pixelSize;  // at the distance 1
    bool _isEmpty = true;
    std::vector<float> _nearness;
};

}  // namespace Engine
