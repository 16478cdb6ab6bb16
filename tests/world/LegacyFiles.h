/*
 * Builds save data of the old form by hand, so that the tests know what a reader must find in it.
 * Blocks and Sword give binary stacks; Column gathers typed records and block cells, which a test
 * may change until File packs them. ListOf and Tags assemble NBT values, from which StackTags and
 * PlayerTags make an item and a player.
 */
#pragma once
#include "SavedGame.h"
#include "common/nbt/NbtFile.h"
#include "world/persistence/legacy/ChunkStore.h"

// Records of older versions, put together by hand.
namespace Vantor::Cubora::Old {

// Of no category: so many of a block, in a slot.
inline FileBytes Blocks(ItemId id, uint8_t count, uint8_t slot) {
    return FromHex("00000000 00000000 00000001 00000000 00000000 00000000") + ByteWriter().Int16(id).Take() +
           FileBytes{0, 0, 0, 0, 0, count, 64, slot, 0, 1};
}

// A diamond sword in slot 2, worn down to 1000 of 1561, with one enchantment of level 3.
inline FileBytes Sword() {
    // Numbers here have the high byte first: 447A0000 is the float 1000, 44C32000 is 1561,
    // 40E00000 is the damage 7, and 0114 is the item id 276.
    return FromHex("447A0000 44C32000 40E00000 41000000 00000000 00000009 0114 0000 81") +
           FileBytes{uint8_t(WeaponType::Sword), uint8_t(ItemMaterial::Dimond)} + FromHex("01 01 02 00 00") +
           FromHex("00000002  0000000D 00000004 00000001 00000003") + FileBytes{uint8_t(EnchantmentType::Sharpness)} +
           FromHex("000000");
}

// The file of a column: three layers of stone under open sky, and what a test adds.
struct Column {
    Column() { std::fill_n(Cells.begin(), 3 * Chunk::COLUMNS_COUNT, BlockData(ItemId::Stone)); }
    // A layer is 256 cells, so {2, 3, 2} is 3 * 256 + 2 * 16 + 2 = 802. World x and z are folded
    // into the column, but y is not and must lie within its height.
    BlockData& At(Vector3i cell) { return Cells[size_t(cell.y << 8 | (cell.x & 15) << 4 | (cell.z & 15))]; }

    FileBytes File() const {
        ChunkStore store;
        for (const auto& [type, record] : Records) store.Add(ChunkStore::Type(type), record);
        // With a CellType other than 3 or 100 the file gets records but no cells.
        if (CellType == 3) NativePlugin::CodeBlockData(store.Coder(), Cells.data(), 3);
        if (CellType == 100) NativePlugin::CodeBlockData2(store.Coder(), Cells.data(), 100);
        return store.Close();
    }

    int CellType = 100;
    std::vector<BlockData> Cells = std::vector<BlockData>(Chunk::BLOCKS_COUNT, BlockData(ItemId::Air));
    // A multimap, since one type may occur many times, as with one record for each tile.
    std::multimap<int, FileBytes> Records{
        {101, FromHex("0000000F 00000001")},
        {102, FromHex("00000005")},
        {0, FromHex("0000000000000102 00000003 00000010 FFFFFFE0 0000003E 00")},
        {1, FileBytes(256, 1)},
    };
};

inline NbtList ListOf(std::vector<NbtTag> elements) {
    NbtList list;
    for (NbtTag& element : elements) list.Add(std::move(element));
    return list;
}

inline NbtCompound Tags(std::vector<NbtCompound::Entry> entries) {
    NbtCompound tags;
    for (auto& [name, tag] : entries) tags.Add(name, tag);
    return tags;
}

inline NbtCompound StackTags(const char* id, uint8_t count, uint8_t slot, NbtCompound properties) {
    return Tags({{"Count", count},
                 {"MaxCount", uint8_t{64}},
                 {"Slot", slot},
                 {"Id", id},
                 {"BurningTick", int16_t{0}},
                 {"IsBlock", uint8_t{0}},
                 {"DecorId", uint8_t{0}},
                 {"Properties", properties}});
}

// Spawn and respawn share one cell, so the player stands there whichever is used. The second
// creature has nothing but its id.
inline NbtCompound PlayerTags(Vector3i at) {
    return Tags(
        {{"Id", "0"},
         {"SpawnX", at.x},
         {"Spawny", at.y},
         {"Spawnz", at.z},
         {"RespawnX", at.x},
         {"Respawny", at.y},
         {"Respawnz", at.z},
         {"HealthLevel", 13.f},
         {"FoodLevel", 11},
         {"ArmorLevel", 0},
         {"OxygenLevel", 300},
         {"Backpack", ListOf({StackTags("Apple", 7, 0, Tags({{"ItemType", "Food"}}))})},
         {"PlayerMobs",
          ListOf({Tags({{"Id", "Hog"}, {"Pos", ListOf({at.x + 1.9, double(at.y), double(at.z)})}, {"HealF", 6.f}}),
                  Tags({{"Id", "Cow"}})})}});
}

}  // namespace Vantor::Cubora::Old
