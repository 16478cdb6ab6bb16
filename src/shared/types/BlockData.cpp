/*
 * Holds the cell operations that need a table or a check. Bytes maps an index from the wire to one
 * of the eight members, for ReadToNetwork and WriteFromNetwork; Turned maps a direction that is
 * described for a block facing South to where it points once the block is turned. The remaining
 * methods build, change or print a single cell.
 */
#include "shared/types/BlockData.h"

#include <array>
#include <stdexcept>

#include "shared/messages/MinigameRecords.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Orbweave {

namespace {

constexpr Direction S = Direction::South, E = Direction::East, N = Direction::North, W = Direction::West,
                    U = Direction::Up, D = Direction::Down, Def = Direction::Default, O = Direction::None;

// Row: where the block faces; column: the direction that its kind describes.
constexpr Direction Turned[8][8] = {
    {S, E, N, W, U, D, Def, O},  // South
    {W, S, E, N, U, D, O, O},    // East
    {N, W, S, E, U, D, O, O},    // North
    {E, N, W, S, U, D, O, O},    // West
    {D, E, U, W, S, N, O, O},    // Up
    {U, E, D, W, N, S, O, O},    // Down
    {O, O, O, O, O, O, Def, O},  // Default
    {O, O, O, O, O, O, Def, O},  // None
};

// In the order of the wire.
constexpr std::array Bytes = {
    &BlockData::_itemId,      &BlockData::_stateData,         &BlockData::_decorId,
    &BlockData::_heightWidth, &BlockData::_directionsFalling, &BlockData::_additionalData,
    &BlockData::_extraData,   &BlockData::_contentData,
};

bool IsByte(int index) {
    return index >= 0 && index < static_cast<int>(Bytes.size());
}

}  // namespace

// FromBytes takes the decor before the state; both are uint8_t, so a swap would still compile.
BlockData::BlockData(const MinigameBlockData& record)
    : BlockData(FromBytes(record.ItemId, record.DecorId, record.StateData, record.HeightWidth, record.DirectionsFalling,
                          record.AdditionalData, record.ExtraData, record.ContentData)) {}

void BlockData::SetRedstonePower(int value) {
    if (value < 0 || value > 15) throw std::out_of_range("value: redstone power setter");
    // The mask keeps the upper four bits, the active flag among them: 0x13 set to 9 becomes 0x19.
    _extraData = static_cast<uint8_t>((_extraData & 0xF0) | value);
}

void BlockData::Clear(Orbweave::ItemId itemId, uint8_t decorId) {
    // Built aside, since the old state and falling bit must be read before the cell is
    // overwritten. Power, additional and content data fall back to 0.
    BlockData cleared(itemId, decorId);
    cleared._stateData = _stateData;
    cleared.SetIsFalling(IsFalling());
    *this = cleared;
}

std::string BlockData::ToString() const {
    return "ItemId: " + Orbweave::ToString(ItemId()) + " DecorId: " + std::to_string(_decorId) +
           " IsBlueprint: " + (IsBlueprint() ? "True" : "False");
}

uint8_t BlockData::ReadToNetwork(int index) const {
    if (!IsByte(index)) throw std::invalid_argument("index: Invalid index for BlockData");
    return this->*Bytes[static_cast<size_t>(index)];
}

void BlockData::WriteFromNetwork(int index, uint8_t value) {
    if (IsByte(index)) this->*Bytes[static_cast<size_t>(index)] = value;
}

Direction BlockData::GetDirection(Direction current, Direction faceDirection) {
    // What a kind describes as East is Turned[3][1], North, on a block that faces West. The & 7
    // keeps both indices inside the table.
    return Turned[static_cast<int>(faceDirection) & 7][static_cast<int>(current) & 7];
}

Direction BlockData::GetInverseDirection(Direction direction) {
    int value = static_cast<int>(direction);
    // Two steps round the circle of four: East, 1, gives 3, West; West gives 5 % 4 = 1, East.
    return value < DIRECTIONS_NUMBER ? static_cast<Direction>((value + 2) % DIRECTIONS_NUMBER) : Direction::Default;
}

}  // namespace Vantor::Orbweave
