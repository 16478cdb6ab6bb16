#pragma once

#include <optional>

#include "blueprints/BlueprintRotation.h"
#include "world/blocks/Block.h"

namespace Vantor::Cubora {

struct EvolvedBlocks;

// Track for carts. A rail takes the shape that joins it to the rails around it, also to those one block higher or
// lower. Whoever passes a batch announces the changes.
class BlockRail : public Block {
public:
    using Block::Block;

    // A shape is kept in the cell's additional data: the two sides that it joins, or for a slope the side where it is
    // higher and Asc. Turning by a quarter (west, north, east, south) shifts the sides by one bit.
    enum Dirs : uint8_t { West = 1, North = 2, East = 4, South = 8, Asc = 16 };
    enum RailDir : uint8_t {
        NONE = 0,
        NORTH_WEST = North | West,
        EAST_WEST = West | East,
        NORTH_EAST = North | East,
        SOUTH_WEST = West | South,
        NORTH_SOUTH = North | South,
        SOUTH_EAST = East | South,
        ASCENDING_WEST = Asc | West,
        ASCENDING_NORTH = Asc | North,
        ASCENDING_EAST = Asc | East,
        ASCENDING_SOUTH = Asc | South,
    };

    static constexpr bool IsRail(ItemId id) { return id == ItemId::Rail || IsExtRail(id); }
    // Those that may not curve.
    static constexpr bool IsExtRail(ItemId id) {
        return id == ItemId::Powered_Rail || id == ItemId::Detector_Rail || id == ItemId::Activator_Rail;
    }

    using Block::Construct;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;
    bool Build(const BlockBuilding& building, bool& sendChanges) const override;

    // What takes no container reads the world being played. A `dir` is a step to a side, also one higher or lower.

    // The rail that fits among its neighbours; without any its shape is NONE.
    static BlockData Construct(ItemId itemId, uint8_t decorId, Vector3i pos);  // spare
    // Whether a rail here may join its neighbour: one that already turns to it, or that is free to turn.
    static bool CanConnect(Vector3i pos, Vector3i dir);  // spare
    // Whether two rails are joined now.
    static bool IsConnect(Vector3i pos1, Vector3i dir);
    // To how many rails this one is joined.
    static int ConnectNums(Vector3i pos);  // spare

    struct RailFlags {
        bool Check = false;  // its neighbours turn to it
        bool Force = false;  // lays a rail; else only lets one turn that is joined to no more than one other
    };
    // Without an id it is the kind that lies there.
    static void BuildRails(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated,
                           std::optional<ItemId> itemId, uint8_t decorId, RailFlags flags);
    static void CheckAndBuildNeighbors(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated);

    // Turns a curve to its other possible curve; false when there is none. Announces nothing.
    static bool Switch(IServiceLocator& container, Vector3i pos);
    // Where a cart that moves in a direction leaves the rail; zero without a rail.
    static Vector3i GetDir(Vector3i pos, Vector3i lookdir);
    // Of an angle within 10 degrees of a straight direction, 0 to 270; zero for others.
    static Vector3i LookAngle2Dir(float lookAngle);
    static BlockData Rotate(BlockData rail, BlueprintRotation dir);

    // Each takes a rail away, if one is there, and lets it fall to the ground with `drop`.
    static bool CheckAndRemoveRailAt(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated, bool drop,
                                     bool buildNeighbors);
    // Only a slope that is higher on this side.
    static bool CheckAndRemoveAscRailAt(IServiceLocator& container, Vector3i pos, Dirs railDir, EvolvedBlocks& updated,
                                        bool drop);
    // Those that stood on a block that is gone, or leaned on it.
    static void CheckAndRemoveRailsNear(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated, bool drop);
};

}  // namespace Vantor::Cubora
