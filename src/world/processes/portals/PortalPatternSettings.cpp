/*
 * Recognises, measures and lays out an upright rectangular frame of obsidian. The state behind it
 * is Corners, four inner cells that are set either from a frame found in the world or from a
 * chosen place and size. The methods for size, cells and positions work from them, so one of the
 * two has to come first; Corners.at throws while they are empty. UpdatePositions comes last,
 * because it also reads the blocks around the frame.
 */
#include "world/processes/portals/PortalPatternSettings.h"

#include "world/blocks/Is.h"

namespace Vantor::Cubora {

constexpr int PortalClearance = 2;  // cells on each side of the frame

PortalPatternSettings::PortalPatternSettings(Axis axis, BlockReader blockAt)
    : _along(axis == Axis::X ? Vector3i::Right : Vector3i::Forward), _blockAt(std::move(blockAt)) {}

// --- Finding one

std::optional<Vector3i> PortalPatternSettings::WalkToFrame(Vector3i from, Vector3i step) const {
    // Looks at no more than 23 cells, the largest width, and uses that bound upwards and downwards
    // too. If the very next cell is frame, the start itself is returned. Other blocks on the way
    // don't stop the walk.
    for (int walked = 0; walked < Largest.Width; walked++, from += step)
        if (IsFrame(from + step)) return from;
    return std::nullopt;
}

bool PortalPatternSettings::FindPortalFrame(Vector3i blockWorldPos) {
    auto isFrameAt = [&](Vector3i step) { return IsFrame(blockWorldPos + step); };
    const std::array inPlane{-_along, _along, Vector3i::Down, Vector3i::Up};
    // A cheap rejection before the four walks: the start must not be obsidian itself and must
    // touch some within the plane.
    if (IsFrame(blockWorldPos) || std::ranges::none_of(inPlane, isFrameAt)) return false;

    std::array<Vector3i, 4> ends;
    for (size_t i = 0; i < ends.size(); i++) {
        const std::optional<Vector3i> end = WalkToFrame(blockWorldPos, inPlane[i]);
        if (!end) return false;
        ends[i] = *end;
    }
    // Sideways ends differ from the start in x or z only, vertical ends in y only, so mixing the
    // two gives a corner for either axis.
    auto corner = [](Vector3i side, Vector3i level) { return Vector3i(side.x, level.y, side.z); };
    const auto [low, high, bottom, top] = ends;
    // This stores the candidate in Corners, which the two cell lists below read. It therefore has
    // to come before them.
    if (!ValidateCorners({corner(low, bottom), corner(low, top), corner(high, top), corner(high, bottom)}))
        return false;
    auto isFrame = [&](Vector3i cell) { return IsFrame(cell); };
    // The ring's own four corners aren't asked for, so a frame without them counts. Obsidian
    // inside rules it out.
    return std::ranges::all_of(ExpectedOuterFrameBlocks(), isFrame) && std::ranges::none_of(InnerBlocks(), isFrame);
}

bool PortalPatternSettings::ValidateCorners(const Cells& testCorners) {
    // Checked first because SizeOf reads the corners by index. A rejected set leaves Corners as
    // they were.
    if (testCorners.size() != 4) return false;
    const auto [width, height] = SizeOf(testCorners);
    if (width < Smallest.Width || width > Largest.Width || height < Smallest.Height || height > Largest.Height)
        return false;
    Corners = testCorners;
    return true;
}

bool PortalPatternSettings::CheckIfEmptyInside() const {
    // Stricter than the search, which only rules out obsidian inside. Portal cells count as empty,
    // so a lit frame passes as well.
    return std::ranges::all_of(InnerBlocks(), [&](Vector3i cell) {
        return Is::OneOf(_blockAt(cell).ItemId(), ItemId::Air, ItemId::Fire, ItemId::Portal);
    });
}

// --- The parts

PortalPatternSettings::Size PortalPatternSettings::SizeOf(const Cells& corners) const {
    // The 3 is one for counting both end cells and two for the frame. Inner corners one apart give
    // a width of 4, and a rise of 2 gives a height of 5, the smallest portal. Corners in the wrong
    // order give a smaller or negative size.
    const Vector3i wide = corners.at(2) - corners.at(1) + _along * 3;
    const Vector3i high = corners.at(1) - corners.at(0) + Vector3i::Up * 3;
    return {IsDirrectionX() ? wide.x : wide.z, high.y};
}

PortalPatternSettings::Size PortalPatternSettings::CalculatePortalSize() const {
    return SizeOf(Corners);
}

Vector3i PortalPatternSettings::CalculatePortalPosition() const {
    // Halfway along the bottom inner row, then one down into the frame: inner cells at 0 to 2 give
    // 1.
    return (Corners.at(0) + Corners.at(3)) * 0.5f + Vector3i::Down;
}

void PortalPatternSettings::PositionToCorners(Vector3i pos, Size size) {
    // The reverse of SizeOf: a width of 4 puts the low end one cell from the high end, and a
    // height of 5 gives a rise of 2. The size isn't checked against the limits here.
    const Vector3i last = pos + Vector3i::Up, first = last - _along * (size.Width - 3);
    const Vector3i rise = Vector3i::Up * (size.Height - 3);
    Corners = {first, first + rise, last + rise, last};
}

Vector3i PortalPatternSettings::At(int along, int up) const {
    // At(1, 1) is the first inner corner and At(0, 0) the frame corner diagonally below it. Values
    // outside the ring are allowed; the platform uses -1 for `up`.
    return Corners.at(0) + _along * (along - 1) + Vector3i::Up * (up - 1);
}

PortalPatternSettings::Cells PortalPatternSettings::InnerBlocks() const {
    const auto [width, height] = CalculatePortalSize();
    Cells cells;
    // A frame of 4 by 5 has 2 by 3 cells inside, six in all.
    for (int along = 1; along < width - 1; along++)
        for (int up = 1; up < height - 1; up++) cells.push_back(At(along, up));
    return cells;
}

PortalPatternSettings::Cells PortalPatternSettings::ExpectedOuterFrameBlocks() const {
    const auto [width, height] = CalculatePortalSize();
    Cells cells;
    // Bottom and top first, then the sides. For 4 by 5 that makes 4 and 6 blocks, ten together.
    for (int along = 1; along < width - 1; along++) cells.insert(cells.end(), {At(along, 0), At(along, height - 1)});
    for (int up = 1; up < height - 1; up++) cells.insert(cells.end(), {At(0, up), At(width - 1, up)});
    return cells;
}

PortalPatternSettings::Cells PortalPatternSettings::FrameBlocks() const {
    const auto [width, height] = CalculatePortalSize();
    Cells cells = ExpectedOuterFrameBlocks();
    cells.insert(cells.end(), {At(0, 0), At(0, height - 1), At(width - 1, height - 1), At(width - 1, 0)});
    // The platform is as long as the frame and five cells deep, one level below the ring: 20 cells
    // for a width of 4.
    for (int along = 0; along < width; along++)
        for (int out = -PortalClearance; out <= PortalClearance; out++) cells.push_back(At(along, -1) + Across() * out);
    return cells;
}

PortalPatternSettings::Cells PortalPatternSettings::SpaceGapForFrame() const {
    const auto [width, height] = CalculatePortalSize();
    Cells cells;
    // Height is the outermost loop, since CalucatePlayerPosition takes the first cell that fits
    // and should get the lowest. The frame's own plane, where `out` is 0, is left out.
    for (int up = 0; up < height; up++)
        for (int out = -PortalClearance; out <= PortalClearance; out++)
            for (int along = 0; out != 0 && along < width; along++) cells.push_back(At(along, up) + Across() * out);
    return cells;
}

// --- Who arrives

bool PortalPatternSettings::IsPlayerPositionValid(Vector3i pos) const {
    using enum ItemId;
    const BlockData ground = _blockAt(pos + Vector3i::Down);
    // Both the cell and the one above must be air, and what lies below must be a full cube that
    // collides.
    return _blockAt(pos).ItemId() == Air && _blockAt(pos + Vector3i::Up).ItemId() == Air && BlockOf(ground).IsCube() &&
           BlockOf(ground).IsCollider() && !Is::OneOf(ground.ItemId(), Magma_Block, Cactus);
}

Vector3i PortalPatternSettings::CalucatePlayerPosition() const {
    for (Vector3i cell : SpaceGapForFrame())
        if (IsPlayerPositionValid(cell)) return cell;
    // Without a fitting cell the place comes from the corners alone, so there is no result for
    // failure.
    return CalculatePortalPosition() + Across() * PortalClearance + Vector3i::Down;
}

// To be called again when the corners or nearby blocks change, because both fields are stored
// copies.
void PortalPatternSettings::UpdatePositions() {
    PortalPosition = CalculatePortalPosition();
    PlayerPosition = CalucatePlayerPosition();
}

}  // namespace Vantor::Cubora
