#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The frame of a portal in one orientation: where one is, and where its parts belong. Each search has its own.
class PortalPatternSettings {
public:
    enum class Axis { X, Z };  // along which the frame is wide
    using BlockReader = std::function<BlockData(Vector3i)>;
    using Cells = std::vector<Vector3i>;
    // With the frame's blocks.
    struct Size {
        int Width, Height;
    };
    static constexpr Size Smallest{4, 5}, Largest{23, 23}, LargestBuilt{6, 6};

    PortalPatternSettings(Axis axis, BlockReader blockAt);

    // Whether the frame lies in the plane of x and y.
    bool IsDirrectionX() const { return _along == Vector3i::Right; }

    // --- Finding one; both keep the corners when they succeed.
    // From an inner cell that touches the frame.
    bool FindPortalFrame(Vector3i blockWorldPos);
    // Only by their size.
    bool ValidateCorners(const Cells& testCorners);
    bool CheckIfEmptyInside() const;

    // --- The parts, by the corners
    Size CalculatePortalSize() const;
    Vector3i CalculatePortalPosition() const;
    Cells InnerBlocks() const;
    // The ring around the inside, without its four corners.
    Cells ExpectedOuterFrameBlocks() const;
    // The whole ring, and the platform below it.
    Cells FrameBlocks() const;
    // Two layers before and two behind the frame, the lowest first.
    Cells SpaceGapForFrame() const;

    // --- Who arrives
    bool IsPlayerPositionValid(Vector3i pos) const;
    Vector3i CalucatePlayerPosition() const;
    // PortalPosition and PlayerPosition follow the corners and the blocks around them.
    void UpdatePositions();

    // --- Making one
    // `pos` is the frame block below the bottom inner cell at the high end.
    void PositionToCorners(Vector3i pos, Size size);
    Vector3i Across() const { return {_along.z, 0, _along.x}; }

    Vector3i PlayerPosition;  // where an arriving player is put
    Vector3i PortalPosition;  // the frame block under the middle of the bottom inner row
    // The inner ones: bottom and top at the low end, top and bottom at the high end.
    Cells Corners;

private:
    bool IsFrame(Vector3i pos) const { return _blockAt(pos).ItemId() == ItemId::Obsidian; }
    // The last cell before the frame, that way.
    std::optional<Vector3i> WalkToFrame(Vector3i from, Vector3i step) const;
    Size SizeOf(const Cells& corners) const;
    // Counted from the ring's lowest corner.
    Vector3i At(int along, int up) const;

    Vector3i _along;
    BlockReader _blockAt;
};

}  // namespace Vantor::Cubora
