#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <stdexcept>
#include <string>

#include "shared/types/Vector2i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class BoundariesException : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// An area, seen from above, that things stay in.
class IBoundaries {
public:
    virtual ~IBoundaries() = default;

    virtual bool Check(Vector2i pos) const = 0;
    virtual Vector2i Center() const = 0;
    // About that far from a position. Perhaps outside the area.
    virtual Vector2i GetRandomPosition(Vector2i center, float maxDist, float minDist) const = 0;
    virtual Vector2i GetRandomPosition() const = 0;
    // Inside the area, and exactly within the distances. Throws BoundariesException when none is found.
    virtual Vector2i GetNearRandomPosition(Vector2i pos, float maxDist, float minDist) const = 0;
};

class CircleBoundaries : public IBoundaries {
public:
    CircleBoundaries(Vector2i center, float radius) : _center(center), _radius(radius) {}

    // Also on the edge.
    bool Check(Vector2i pos) const override;
    Vector2i Center() const override { return _center; }
    Vector2i GetRandomPosition(Vector2i center, float maxDist, float minDist) const override;
    Vector2i GetRandomPosition() const override { return GetRandomPosition(_center, _radius, 0); }
    Vector2i GetNearRandomPosition(Vector2i pos, float maxDist, float minDist) const override;
    std::string ToString() const;

private:
    Vector2i _center;
    float _radius;
};

}  // namespace Vantor::Cubora
