/*
 * Writes a piece of furniture to bytes, reads it back and keeps its offset within its box.
 * Serialize and Deserialize go through the fields in the same order, so a change to one needs the
 * same change in the other. Reading checks the sizes against each other before it makes room for
 * the cells.
 */
#include "furniture/FurnitureInfo.h"

#include <algorithm>
#include <array>

#include "frame/records/Constants.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

namespace {

// Written as the first byte; reading steps over it without looking at its value.
constexpr uint8_t RecordVersion = 0;
constexpr int RecordBytesWithoutCells = 47;
// WriteCell writes eight bytes, so reading matches only while a cell also takes eight bytes in
// memory.
constexpr int BytesOfACell = sizeof(BlockData);

void WriteCell(ByteWriter& writer, const BlockData& cell) {
    writer.Byte(cell.ItemId()).Byte(cell.DecorId()).Byte(cell.StateData()).Byte(cell.HeightWidth());
    writer.Byte(cell.DirectionsFalling()).Byte(cell.AdditionalData()).Byte(cell.ExtraData()).Byte(cell.ContentData());
}

BlockData ReadCell(ByteReader& reader) {
    std::array<uint8_t, BytesOfACell> bytes;
    for (uint8_t& byte : bytes) byte = reader.Byte();
    // Spreads the bytes into separate arguments, so the order in WriteCell has to be that of
    // FromBytes' parameters.
    return std::apply(BlockData::FromBytes, bytes);
}

// Dimensions of 2, 3 and 4 need exactly 24 cells and a box of at least 4. The limits are tested
// before the product, so it is worked out only for sizes that fit the largest box.
bool HasSoundSizes(const FurnitureInfo& info, int cells) {
    const Vector3i size = info.Dimensions;
    return std::min({size.x, size.y, size.z}) >= 1 && info.LargestDimension() <= info.BoxSize &&
           info.BoxSize <= Constants::MaxFurnitureBoxSize && cells == size.x * size.y * size.z && info.Angle >= 0 &&
           info.Angle < FurnitureInfo::Turns;
}

}  // namespace

int FurnitureInfo::BlocksCount() const {
    return static_cast<int>(
        std::ranges::count_if(BlockDatas, [](const BlockData& cell) { return cell.ItemId() != ItemId::Air; }));
}

int FurnitureInfo::LargestDimension() const {
    return std::max({Dimensions.x, Dimensions.y, Dimensions.z});
}

void FurnitureInfo::FitIntoBox() {
    // The box grows to hold the piece, but not beyond the largest size allowed.
    BoxSize = std::min(std::max(BoxSize, LargestDimension()), Constants::MaxFurnitureBoxSize);
    // How far the piece can go along its own two axes. A mirrored one starts at the far side.
    const int across = (BoxSize - Dimensions.x) * (Flip ? -1 : 1), deep = BoxSize - Dimensions.z;
    // The room turns with the piece. In a box of 5, a piece 2 wide and 3 deep has across 3 and
    // deep 2; at angle 1 the room is {2, -3}, so an offset of {4, 1} becomes {2, 0}.
    const Vector2i room[Turns] = {{across, deep}, {deep, -across}, {-across, -deep}, {-deep, across}};
    // Has to come before `room` is indexed; with an unknown angle the offset stays as it was.
    if (Angle < 0 || Angle >= Turns) return;
    // The end may be negative, and clamp needs its lower bound first.
    const auto within = [](int value, int end) { return std::clamp(value, std::min(end, 0), std::max(end, 0)); };
    Offset = {within(Offset.x, room[Angle].x), within(Offset.z, room[Angle].z)};
}

// Leaves out the id, the name and the backpack fields, which don't change the look. Differing
// numbers of cells count as unequal.
bool FurnitureInfo::LooksLike(const FurnitureInfo& other) const {
    return BoxSize == other.BoxSize && Dimensions == other.Dimensions && Offset == other.Offset &&
           Angle == other.Angle && Flip == other.Flip &&
           std::ranges::equal(BlockDatas, other.BlockDatas, &BlockData::EqualBlockWithDecor);
}

std::vector<uint8_t> FurnitureInfo::Serialize() const {
    ByteWriter writer(RecordBytesWithoutCells + Name.size() + BytesOfACell * BlockDatas.size());
    writer.Byte(RecordVersion).Int32(Id).Text(Name);
    writer.Int32(BoxSize).Position(Dimensions).Position(Offset).Int32(Angle).Bool(Flip);
    writer.Bool(ShowInBackpack).Int32(BackpackId).Int32(BlockDatas.size());
    for (const BlockData& cell : BlockDatas) WriteCell(writer, cell);
    return writer.Take();
}

FurnitureInfo FurnitureInfo::Deserialize(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    reader.Skip(sizeof RecordVersion);
    // Values in braces are evaluated from first to last, so the reads follow the order of the
    // bytes. As designators must keep the order of declaration, moving a member of the struct
    // affects this reading too.
    FurnitureInfo info{.Id = reader.Int32(),
                       .Name = reader.Text(),
                       .BoxSize = reader.Int32(),
                       .Dimensions = reader.Position3(),
                       .Offset = reader.Position2(),
                       .Angle = reader.Int32(),
                       .Flip = reader.Bool(),
                       .ShowInBackpack = reader.Bool(),
                       .BackpackId = reader.Int32()};
    const int cells = reader.Count(BytesOfACell);
    if (!HasSoundSizes(info, cells)) throw std::runtime_error("The sizes of a piece of furniture don't agree.");
    info.BlockDatas.resize(size_t(cells));
    for (BlockData& cell : info.BlockDatas) cell = ReadCell(reader);
    // The sizes have passed the check by now, so only the offset can still change here.
    info.FitIntoBox();
    return info;
}

}  // namespace Vantor::Cubora
