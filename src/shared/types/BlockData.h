#pragma once

#include <atomic>
#include <cstdint>
#include <string>

#include "shared/types/Direction.h"
#include "shared/types/ItemId.h"

namespace Vantor::Orbweave {

struct MinigameBlockData;

// One cell of the world: which block stands there and in which state. The same eight bytes in memory, files and
// messages. The block kind behind a cell is BlockOf(cell) of the game's registry, its tiles are
// TexturePosition(cell, ...) of the game's tables.
struct alignas(8) BlockData {
    // Low 8 bits of the ItemId, also of a planned block; game logic asks ItemId().
    uint8_t _itemId = 0;
    // Bit 0 planned block of a blueprint, bit 1 shown, bits 4-7 blueprint id.
    uint8_t _stateData = 0;
    uint8_t _decorId = 0;
    // Bits 4-7 height, bits 0-3 width, in sixteenths of a block less one.
    uint8_t _heightWidth = 0;
    // Bits 0-2 face direction, bits 3-5 overlay direction, bit 6 falling.
    uint8_t _directionsFalling = 0;
    // Its meaning belongs to the block kind.
    uint8_t _additionalData = 0;
    // Bits 0-3 signal power, bit 4 signal active.
    uint8_t _extraData = 0;
    // Its meaning belongs to the block kind.
    uint8_t _contentData = 0;

    static constexpr int ScaleWaterHeightLevel = 2;
    static constexpr int ScaleLavaHeightLevel = 4;
    static constexpr int DIRECTIONS_NUMBER = 4;

    // What a new cell is made of; what isn't named is that of a full, unturned block.
    struct Parts {
        Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
        uint8_t DecorId = 0;
        int Height = 15;
        int Width = 15;
        Direction Face = Direction::South;
        Direction Overlay = Direction::None;
        uint8_t AdditionalData = 0;
        uint8_t ExtraData = 0;
        uint8_t ContentData = 0;
    };

    // All bytes 0.
    constexpr BlockData() = default;
    // A full, unturned block.
    constexpr explicit BlockData(Orbweave::ItemId itemId, uint8_t decorId = 0)
        : BlockData(Parts{.ItemId = itemId, .DecorId = decorId}) {}
    // Any other: BlockData({.ItemId = ItemId::Snow, .Height = 2}).
    constexpr explicit BlockData(const Parts& parts)
        : _itemId(static_cast<uint8_t>(parts.ItemId)),
          _decorId(parts.DecorId),
          _heightWidth(static_cast<uint8_t>(parts.Height << 4 | parts.Width)),
          _directionsFalling(
              static_cast<uint8_t>(static_cast<int>(parts.Face) | (static_cast<int>(parts.Overlay) & 15) << 3)),
          _additionalData(parts.AdditionalData),
          _extraData(parts.ExtraData),
          _contentData(parts.ContentData) {}
    explicit BlockData(const MinigameBlockData& record);
    // Eight raw bytes. The decor comes before the state here, unlike in memory.
    static constexpr BlockData FromBytes(uint8_t itemId, uint8_t decorId, uint8_t stateData, uint8_t heightWidth,
                                         uint8_t directionsFalling, uint8_t additionalData, uint8_t extraData,
                                         uint8_t contentData) {
        BlockData cell;
        cell._itemId = itemId;
        cell._stateData = stateData;
        cell._decorId = decorId;
        cell._heightWidth = heightWidth;
        cell._directionsFalling = directionsFalling;
        cell._additionalData = additionalData;
        cell._extraData = extraData;
        cell._contentData = contentData;
        return cell;
    }

    // The block that game logic sees: a planned block reads as air.
    constexpr Orbweave::ItemId ItemId() const { return IsBlueprint() ? Orbweave::ItemId::Air : InnerItemId(); }
    constexpr void SetItemId(Orbweave::ItemId itemId) { _itemId = static_cast<uint8_t>(itemId); }
    // The block that stands here or is planned here.
    constexpr Orbweave::ItemId InnerItemId() const { return static_cast<Orbweave::ItemId>(_itemId); }

    constexpr uint8_t DecorId() const { return _decorId; }
    constexpr void SetDecorId(uint8_t value) { _decorId = value; }
    constexpr uint8_t StateData() const { return _stateData; }
    constexpr void SetStateData(uint8_t value) { _stateData = value; }
    constexpr uint8_t HeightWidth() const { return _heightWidth; }
    constexpr void SetHeightWidth(uint8_t value) { _heightWidth = value; }
    constexpr uint8_t DirectionsFalling() const { return _directionsFalling; }
    constexpr void SetDirectionsFalling(uint8_t value) { _directionsFalling = value; }
    constexpr uint8_t AdditionalData() const { return _additionalData; }
    constexpr void SetAdditionalData(uint8_t value) { _additionalData = value; }
    constexpr uint8_t ExtraData() const { return _extraData; }
    constexpr void SetExtraData(uint8_t value) { _extraData = value; }
    constexpr uint8_t ContentData() const { return _contentData; }
    constexpr void SetContentData(uint8_t value) { _contentData = value; }

    constexpr bool IsBlueprint() const { return _stateData & 1; }
    constexpr void SetIsBlueprint(bool value) { SetBit(_stateData, 1, value); }
    constexpr bool IsVisible() const { return _stateData & 2; }
    constexpr void SetIsVisible(bool value) { SetBit(_stateData, 2, value); }
    constexpr bool IsVisibleBlueprint() const { return (_stateData & 3) == 3; }
    constexpr bool IsInvisibleBlueprint() const { return (_stateData & 3) == 1; }
    constexpr int BlueprintId() const { return _stateData >> 4; }
    constexpr void SetBlueprintId(int value) {
        _stateData = static_cast<uint8_t>((value & 15) << 4 | (_stateData & 15));
    }

    constexpr Direction FaceDirection() const { return static_cast<Direction>(_directionsFalling & 7); }
    constexpr void SetFaceDirection(Direction face) {
        _directionsFalling = static_cast<uint8_t>(static_cast<int>(face) | (_directionsFalling & 0x78));
    }
    constexpr Direction OverlayDirection() const { return static_cast<Direction>(_directionsFalling >> 3 & 7); }
    constexpr void SetOverlayDirection(Direction overlay) {
        _directionsFalling = static_cast<uint8_t>((_directionsFalling & 0x47) | static_cast<int>(overlay) << 3);
    }
    constexpr bool IsFalling() const { return _directionsFalling & 0x40; }
    constexpr void SetIsFalling(bool value) {
        _directionsFalling = static_cast<uint8_t>((_directionsFalling & 0x3F) | (value ? 0x40 : 0));
    }

    // The same three as the coding of their byte.
    constexpr Direction DecodeFaceDirection() const { return FaceDirection(); }
    constexpr void CodeFaceDirection(Direction face) { SetFaceDirection(face); }
    constexpr Direction DecodeOverlayDirection() const { return OverlayDirection(); }
    constexpr void CodeOverlayDirection(Direction overlay) { SetOverlayDirection(overlay); }
    constexpr bool DecodeIsFalling() const { return IsFalling(); }
    constexpr void CodeIsFalling(bool isFalling) { SetIsFalling(isFalling); }

    // As stored, 0-15.
    constexpr uint8_t DecodeHeight() const { return _heightWidth >> 4; }
    constexpr uint8_t DecodeWidth() const { return _heightWidth & 15; }
    constexpr int GetHeight() const { return DecodeHeight(); }
    constexpr int GetWidth() const { return DecodeWidth(); }
    constexpr void CodeHeight(int height) { _heightWidth = static_cast<uint8_t>(height << 4 | (_heightWidth & 0x0F)); }
    constexpr void CodeWidth(int width) { _heightWidth = static_cast<uint8_t>(width | (_heightWidth & 0xF0)); }
    // In sixteenths of a block, 1-16.
    constexpr int HeightRaw() const { return GetHeight() + 1; }
    constexpr int WidthRaw() const { return GetWidth() + 1; }
    // In blocks.
    constexpr float Height() const { return static_cast<float>(HeightRaw()) * 0.0625f; }
    constexpr float Width() const { return static_cast<float>(WidthRaw()) * 0.0625f; }

    constexpr int RedstonePower() const { return _extraData & 15; }
    // Throws std::out_of_range from 16 on.
    void SetRedstonePower(int value);
    constexpr bool RedstoneActive() const { return _extraData & 16; }
    constexpr void SetRedstoneActive(bool value) { SetBit(_extraData, 16, value); }

    // How many steps a liquid has sunk: 0 for a source and for everything else.
    constexpr int Depth() const {
        if (ItemId() == Orbweave::ItemId::Flowing_Water) return 8 - (GetHeight() + 1) / ScaleWaterHeightLevel;
        if (ItemId() == Orbweave::ItemId::Flowing_Lava) return 4 - (GetHeight() + 1) / ScaleLavaHeightLevel;
        return 0;
    }
    // Always on the scale of water.
    constexpr void SetDepth(int depth) { CodeHeight(GetWaterHeightFromDepth(depth)); }
    static constexpr int GetWaterHeightFromDepth(int depth) { return 15 - ScaleWaterHeightLevel * depth; }
    static constexpr int GetLavaHeightFromDepth(int depth) { return 15 - ScaleLavaHeightLevel * depth; }

    // Becomes a full, unturned block that keeps its blueprint state and whether it falls.
    void Clear(Orbweave::ItemId itemId, uint8_t decorId);

    constexpr bool EqualBlockWithDecor(const BlockData& other) const {
        return ItemId() == other.ItemId() && _decorId == other._decorId;
    }
    // Air equals air whatever its other bytes say; planned blocks are compared without their id.
    friend constexpr bool operator==(const BlockData& a, const BlockData& b) {
        return (a._itemId == 0 && b._itemId == 0) ||
               (a.ItemId() == b.ItemId() && a._stateData == b._stateData && a._decorId == b._decorId &&
                a._heightWidth == b._heightWidth && a._directionsFalling == b._directionsFalling &&
                a._additionalData == b._additionalData && a._extraData == b._extraData &&
                a._contentData == b._contentData);
    }

    std::string ToString() const;

    // The cell's bytes in the order above; throws std::invalid_argument for an index outside 0-7.
    uint8_t ReadToNetwork(int index) const;
    // An index outside 0-7 changes nothing.
    void WriteFromNetwork(int index, uint8_t value);

    // The world direction of what a block kind describes for a block that faces South.
    static Direction GetDirection(Direction current, Direction faceDirection);
    // The opposite horizontal direction; Default for every other.
    static Direction GetInverseDirection(Direction direction);

private:
    static constexpr void SetBit(uint8_t& byte, int bit, bool value) {
        byte = static_cast<uint8_t>(value ? byte | bit : byte & ~bit);
    }
};
static_assert(sizeof(BlockData) == 8);

// Cells are read while other threads write them: each is loaded and stored as one unit.
inline BlockData LoadCell(const BlockData& cell) {
    return std::atomic_ref<BlockData>(const_cast<BlockData&>(cell)).load(std::memory_order_relaxed);
}

inline void StoreCell(BlockData& cell, BlockData value) {
    std::atomic_ref<BlockData>(cell).store(value, std::memory_order_relaxed);
}

}  // namespace Vantor::Orbweave
