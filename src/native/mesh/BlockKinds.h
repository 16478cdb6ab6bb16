#pragma once
#include <array>
#include <bitset>
#include <cstdint>

#include "native/NativePlugin.h"
#include "shared/types/BlockType.h"
#include "shared/types/SubmeshID.h"

namespace Vantor::NativePlugin::Meshing {

using Orbweave::BlockType;
using Orbweave::ItemId;
using Orbweave::SubmeshID;

/// Further columns that a block's tile lies to the right of the one its tile id names.
enum class TileShift : uint8_t { None, Colour, GlassColour, RedSandstone, RedSandstoneSlope, PoweredWire, Powered };

/// What the mesher asks of a block kind, in eight bytes.
struct BlockKind {
    BlockType shape = BlockType::Regular;
    uint8_t layer = 0;
    bool drawn = false;
    bool opaque = false;   ///< a full cell of it hides what lies behind
    bool darkens = false;  ///< takes part in the shading of corners like an opaque block
    bool joins = false;    ///< faces between two full cells of it aren't drawn
    bool covers = false;   ///< lies on the whole top of the block below, however low it is
    bool burns = false;
    TileShift shift = TileShift::None;
};

/// The kinds behind the cells' first byte and whether their decor is 0, read from the configuration table as they are
/// met.
class BlockKinds {
public:
    explicit BlockKinds(const Configuration* table) : _table(table) {}

    const BlockKind& operator[](int slot) const {
        if (!_isKnown[slot]) Read(slot);
        return _kinds[slot];
    }
    static int SlotOf(const BlockData& cell) { return cell._itemId | (cell._decorId != 0) << 8; }

private:
    void Read(int slot) const;

    const Configuration* _table;
    mutable std::array<BlockKind, 512> _kinds;
    mutable std::bitset<512> _isKnown;
};

/// The place of a pair in the remap table.
constexpr int TileIndex(int itemId, int decor) {
    if (itemId < 256) return itemId << 8 | decor;
    // Two items have tiles as well; they take places of air, which has none.
    if (ItemId(itemId) == ItemId::Sign_item) return 1;
    if (ItemId(itemId) == ItemId::Cloud) return 2;
    return 0;
}

/// Where the six tiles of a (block kind, decor) pair lie.
class Tiles {
public:
    Tiles(const uint16_t* remap, const float* coordinates, float size)
        : _remap(remap), _coordinates(coordinates), _size(size) {}

    static constexpr int Count = 414;

    int IdOf(int itemId, int decor) const {
        int id = _remap[TileIndex(itemId, decor)];
        return id < Count ? id : 0;
    }
    /// Twelve numbers: u and v of each side's tile.
    const float* At(int tileId) const { return _coordinates + 12 * (unsigned(tileId) < Count ? tileId : 0); }
    float Size() const { return _size; }
    static int ShiftOf(TileShift shift, const BlockData& cell);

private:
    const uint16_t* _remap;
    const float* _coordinates;
    float _size;
};

}  // namespace Vantor::NativePlugin::Meshing
