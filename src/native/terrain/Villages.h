#pragma once
#include <memory>
#include <optional>

#include "native/terrain/Buildings.h"
#include "native/terrain/Ground.h"
#include "native/terrain/Recent.h"

namespace Vantor::NativePlugin::Terrain {

struct Box {
    int x0, z0, x1, z1;  ///< both ends included
    bool Meets(const Box& other, int gap = 0) const {
        return x0 <= other.x1 + gap && other.x0 <= x1 + gap && z0 <= other.z1 + gap && other.z0 <= z1 + gap;
    }
    bool Holds(int x, int z) const { return x >= x0 && x <= x1 && z >= z0 && z <= z1; }  // for tests
};

struct Village {
    struct Piece {
        BuildingKind kind;
        Box box;
        int y;  ///< of the floor
        Direction front;
        uint32_t look;
    };

    Vector2i centre;
    Style style;
    std::vector<Piece> pieces;
    std::vector<Box> streets;

    /// What shapes the ground around the column at (x, z).
    std::vector<Lot> LotsNear(int x, int z) const;
    bool Touches(const Canvas& canvas) const;
    void Draw(Canvas& canvas, const Ground& ground) const;
};

/// The land is divided into squares; a village never leaves its own.
class Villages {
public:
    Villages(uint64_t seed, const Landscape& land, bool isFlat) : _seed(seed), _land(land), _isFlat(isFlat) {}

    /// The village of the square that holds the place, or null.
    std::shared_ptr<const Village> At(int x, int z);
    /// The middle of the nearest village that is at most `radius` blocks away.
    std::optional<Vector2i> Nearest(Vector2i from, int radius) const;

    static constexpr int Square = 352;
    static int SquareOf(int at) { return at >= 0 ? at / Square : -((-at - 1) / Square) - 1; }

private:
    std::optional<Vector2i> CentreOf(int column, int row) const;
    std::shared_ptr<const Village> Plan(int column, int row) const;

    uint64_t _seed;
    const Landscape& _land;
    bool _isFlat;

    Recent<Village> _recent;
};

}  // namespace Vantor::NativePlugin::Terrain
