/*
 * Writes and reads the older records of tile entities, one at a time. Both directions first check
 * the kind against one list and give up without a change when it isn't there. Writing then fetches
 * the tile entity by kind and place, while reading compares the record with the block in the
 * chunk, registers a new tile entity and fills it. The layouts themselves are left to
 * LegacyTileRecords.
 */
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "world/blocks/BlockHelper.h"
#include "world/persistence/legacy/ChunkSerializer.h"
#include "world/persistence/legacy/LegacyTileRecords.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// The crafting table's record is read, but no longer written.
constexpr ItemId BlocksWithLegacyRecords[] = {
    ItemId::Dispenser,
    ItemId::Bed,
    ItemId::Torch,
    ItemId::Monster_Spawner,
    ItemId::Chest,
    ItemId::Crafting_Table,
    ItemId::Furnace,
    ItemId::Burning_Furnace,
    ItemId::Standing_Sign,
    ItemId::Wooden_door,
    ItemId::Wall_Sign,
    ItemId::Iron_Door,
    ItemId::Redstone_Torch_inactive,
    ItemId::Redstone_Torch_active,
    ItemId::Enchantment_Table,
    ItemId::Brewing_stand,
    ItemId::Cauldron,
    ItemId::Dropper,
    ItemId::Hopper,
    ItemId::Item_Frame,
};

}  // namespace

bool ChunkSerializer::SerializeTileEntity(ByteWriter& writer, ItemId itemId, Vector3iD worldPos,
                                          IServiceLocator& container) {
    if (std::ranges::count(BlocksWithLegacyRecords, itemId) == 0) return false;
    ITileEntityManager& tiles = *container.TileEntityManager();
    // Generic because the getters return pointers to different types. A null one writes nothing
    // and gives false.
    const auto write = [&](const auto& entity) {
        // Held until the lambda returns, and so for the whole time in which the record is written.
        ContentsLock lock;
        if (entity) LegacyTileRecords::Serialize_U(writer, *entity);
        return entity != nullptr;
    };
    // From here on the kind only picks the getter. It isn't passed to Serialize_U, so both
    // furnaces, both doors and the three torches are each written from the tile entity alone.
    switch (itemId) {
        case ItemId::Bed: return write(tiles.GetBed(worldPos));
        case ItemId::Brewing_stand: return write(tiles.GetBrewingStand(worldPos));
        case ItemId::Cauldron: return write(tiles.GetCauldron(worldPos));
        case ItemId::Chest: return write(tiles.GetChest(worldPos));
        case ItemId::Dispenser: return write(tiles.GetDispenser(worldPos));
        case ItemId::Dropper: return write(tiles.GetDropper(worldPos));
        case ItemId::Enchantment_Table: return write(tiles.GetEnchantmentTable(worldPos));
        case ItemId::Hopper: return write(tiles.GetHopper(worldPos));
        case ItemId::Item_Frame: return write(tiles.GetItemFrame(worldPos));
        case ItemId::Monster_Spawner: return write(tiles.GetMobSpawner(worldPos));
        case ItemId::Furnace:
        case ItemId::Burning_Furnace: return write(tiles.GetFurnace(worldPos));
        case ItemId::Standing_Sign:
        case ItemId::Wall_Sign: return write(tiles.GetSign(worldPos, ItemId::Wall_Sign));
        case ItemId::Wooden_door:
        case ItemId::Iron_Door: return write(tiles.GetDoor(worldPos));
        case ItemId::Torch:
        case ItemId::Redstone_Torch_inactive:
        case ItemId::Redstone_Torch_active: return write(tiles.GetTorch(worldPos));
        // The crafting table passes the check of the list but ends here, as it has no case of its
        // own.
        default: return false;
    }
}

bool ChunkSerializer::DeserializeTileEntity(std::span<const uint8_t> record, Vector3i worldPos, Chunk& chunk,
                                            IServiceLocator& container) {
    const TileCfg header = Item::Deserialize_TC(record);
    // Leaves before a manager or the chunk is asked, so an unlisted kind never registers anything.
    if (std::ranges::count(BlocksWithLegacyRecords, header.id) == 0) return false;
    ITileEntityManager& tiles = *container.TileEntityManager();
    IBaseTileEntityManager* manager = tiles.GetTileEntityManager(header.id);
    const ItemId block = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos)).InnerItemId();
    // The place must lie in this chunk's column, and the block there must belong to the record's
    // manager. Managers are compared instead of ids, so kinds that share one can stand in for each
    // other. The test for null is needed as well: two kinds without a manager would otherwise
    // compare as equal, and the call below would go through a null pointer.
    if (BlockHelper::WorldToChunkPosition(worldPos) != chunk.WorldPos().Pos || !manager ||
        tiles.GetTileEntityManager(block) != manager)
        throw FormatError("No " + ToString(header.id) + " stands at " + worldPos.ToString());
    // Comes before the filling, since Deserialize_U is handed a place and no tile entity. When it
    // declines, the rest of the record isn't looked at.
    if (!manager->RegisterFromSave(chunk, worldPos, "")) return false;
    // Starts right behind the fixed header, which was decoded above.
    ByteReader tail(record, TileCfg::Size);
    // Place and dimension come from the caller and the chunk, which lets a record made elsewhere
    // be used here.
    LegacyTileRecords::Deserialize_U(header, tail, {worldPos, chunk.WorldPos().Dimension}, container);
    return true;
}

}  // namespace Vantor::Cubora
