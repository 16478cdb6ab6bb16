/*
 * Condenses configuration rows into the small records that the mesher asks for, and works out how
 * far a cell's tile is shifted. A record is built at the first question about its slot, then kept
 * for the other cells that share the slot. It stores only which shift rule applies; ShiftOf
 * applies that rule to the single cell, because decor and redstone state can differ within one
 * slot.
 */
#include "native/mesh/BlockKinds.h"

namespace Vantor::NativePlugin::Meshing {
namespace {

TileShift ShiftOfKind(ItemId id) {
    switch (id) {
        case ItemId::Wool:
        case ItemId::SlopeWool:
        case ItemId::Carpet:
        case ItemId::Stained_Clay:
        case ItemId::SlopeStainedClay:
        case ItemId::Concrete:
        case ItemId::SlopeConcrete:
        case ItemId::Concrete_Powder:
        case ItemId::SlopeConcretePowder: return TileShift::Colour;
        case ItemId::Glass:
        case ItemId::Glass_Pane:
        case ItemId::SlopeGlass: return TileShift::GlassColour;
        case ItemId::Red_Sandstone:
        case ItemId::Red_Sandstone_Stairs:
        case ItemId::Red_Sandstone_Slab: return TileShift::RedSandstone;
        case ItemId::SlopeSpecial: return TileShift::RedSandstoneSlope;
        case ItemId::Redstone: return TileShift::PoweredWire;
        case ItemId::Powered_Rail:
        case ItemId::Activator_Rail:
        case ItemId::Detector_Rail:
        case ItemId::Redstone_Comparator: return TileShift::Powered;
        default: return TileShift::None;
    }
}

BlockKind KindOf(ItemId id, const Configuration& row) {
    BlockKind kind;
    if (id == ItemId::Air || id == ItemId::Void) return kind;
    // Numbers past the last shape or layer fall back to a regular block and to layer 0.
    kind.shape = row.block_type <= uint8_t(BlockType::Campfire) ? BlockType(row.block_type) : BlockType::Regular;
    kind.layer = row.sub_mesh_id < SubmeshCount ? row.sub_mesh_id : 0;
    kind.drawn = true;
    // A cactus is thinner than its cell.
    bool cube = kind.shape == BlockType::Regular && row.is_cube && id != ItemId::Cactus;
    kind.opaque = cube && !row.transparency && kind.layer == uint8_t(SubmeshID::Blocks);
    kind.darkens = !row.transparency && !row.light_transparency && kind.shape != BlockType::Liquid;
    // This needs opaque to be settled first: it picks the full cubes that are not opaque. Leaves
    // are left out and so keep the faces between them.
    kind.joins = cube && !kind.opaque && id != ItemId::Leaves;
    kind.covers = kind.shape == BlockType::Slab || id == ItemId::Snow || id == ItemId::Carpet;
    kind.burns = row.flammability > 0;
    kind.shift = ShiftOfKind(id);
    return kind;
}

}  // namespace

void BlockKinds::Read(int slot) const {
    static const Configuration untouched;
    // Slot 300 is 256 + 44, the decorated record of id 44.
    const int id = slot & 255;
    // A decorated record that nobody filled says nothing: the plain one speaks for every decor then.
    const Configuration& decorated = _table[Configuration::SlotOf(id, slot >> 8)];
    _kinds[slot] = KindOf(ItemId(id), decorated == untouched ? _table[Configuration::SlotOf(id, 0)] : decorated);
    _isKnown[slot] = true;
}

int Tiles::ShiftOf(TileShift shift, const BlockData& cell) {
    int decor = cell._decorId;
    bool powered = cell.RedstonePower() > 0 || cell.RedstoneActive();
    switch (shift) {
        case TileShift::None: return 0;
        case TileShift::Colour: return decor & 15;
        // Decor 0 and 1 both give 0, and 16 gives 15. Without the test, decor 0 would wrap round
        // to 15.
        case TileShift::GlassColour: return decor ? (decor - 1) & 15 : 0;
        case TileShift::RedSandstone: return 5;
        case TileShift::RedSandstoneSlope: return decor >= 8 && decor <= 10 ? 5 : 0;
        case TileShift::PoweredWire: return powered ? 5 : 0;
        case TileShift::Powered: return powered ? 1 : 0;
    }
    return 0;
}

}  // namespace Vantor::NativePlugin::Meshing
