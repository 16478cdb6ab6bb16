#pragma once

#include <memory>
#include <string>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Anvil;
class AnvilManager;
class Backpack;
class Bed;
class BedManager;
class BrewingStand;
class BrewingStandManager;
class Campfire;
class CampfireManager;
class Cauldron;
class CauldronManager;
class Chest;
class ChestManager;
class CraftingTable;
class CraftingTableManager;
class DispenserManager;
class Door;
class DoorManager;
class Dropper;
class DropperManager;
class EnchantmentTable;
class EnchantmentTableManager;
class Furnace;
class FurnaceManager;
class HopperManager;
class IBaseTileEntityManager;
class IComparatorInput;
class ITileEntity;
class ItemFrame;
class ItemFrameManager;
class MobSpawner;
class MobSpawnerManager;
class PistonEngine;
class PistonManager;
class Sign;
class SignManager;
class Torch;
class TorchManager;

// Where the tile entities and the managers of their kinds are found. A plain position means the local player's
// dimension; code that works on a column names the column's. Any thread.
class ITileEntityManager {
public:
    virtual ~ITileEntityManager() = default;

    // Also for the sign that is carried, which has no manager.
    static bool IsTileEntity(ItemId itemId);

    // --- The managers

    // Of the kind that a block belongs to; null for a block without tile entities.
    virtual IBaseTileEntityManager* GetTileEntityManager(ItemId itemId) = 0;
    Cubora::ChestManager* ChestManager();      // spare
    Cubora::FurnaceManager* FurnaceManager();  // spare
    Cubora::BedManager* BedManager();
    Cubora::DoorManager* DoorManager();
    Cubora::EnchantmentTableManager* EnchantmentTableManager();  // spare
    Cubora::MobSpawnerManager* MobSpawnerManager();              // spare
    Cubora::SignManager* SignManager();
    Cubora::ItemFrameManager* ItemFrameManager();          // spare
    Cubora::AnvilManager* AnvilManager();                  // spare
    Cubora::CraftingTableManager* CraftingTableManager();  // spare
    Cubora::DropperManager* DropperManager();              // spare
    Cubora::DispenserManager* DispenserManager();          // spare
    Cubora::CauldronManager* CauldronManager();            // spare
    Cubora::BrewingStandManager* BrewingStandManager();    // spare
    Cubora::HopperManager* HopperManager();
    Cubora::PistonManager* PistonManager();
    Cubora::TorchManager* TorchManager();        // spare
    Cubora::CampfireManager* CampfireManager();  // spare

    // --- Coming and going. Nothing happens for blocks without tile entities.

    // A new one for a block of this kind; false when there is one already, which then follows the cell.
    bool RegisterTileEntity(ItemId itemId, Vector3iD worldBlockPos, const BlockData& data,
                            const std::string& blockName);
    void UpdateTileEntityData(ItemId itemId, Vector3iD worldBlockPos, const BlockData& data);
    // Beds and doors go with both halves.
    virtual void UnregisterTileEntity(const BlockData& block, Vector3iD worldBlockPos) = 0;
    // Of a column that is being unloaded.
    virtual void UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) = 0;
    virtual void UnregisterTileEntities() = 0;  // spare

    // --- Look-ups; null when there is none. The plain block of a kind whose tile entity went missing gets a new one.

    std::shared_ptr<Chest> GetChest(Vector3iD worldPos);
    std::shared_ptr<Furnace> GetFurnace(Vector3iD worldPos);
    std::shared_ptr<Bed> GetBed(Vector3iD worldPos);
    std::shared_ptr<Door> GetDoor(Vector3iD worldPos);
    std::shared_ptr<EnchantmentTable> GetEnchantmentTable(Vector3iD worldPos);
    std::shared_ptr<MobSpawner> GetMobSpawner(Vector3iD worldPos);
    std::shared_ptr<ItemFrame> GetItemFrame(Vector3iD worldPos);
    std::shared_ptr<Anvil> GetAnvil(Vector3iD worldPos);
    std::shared_ptr<CraftingTable> GetCraftingTable(Vector3iD worldPos);
    std::shared_ptr<Dropper> GetDropper(Vector3iD worldPos);
    std::shared_ptr<Dropper> GetDispenser(Vector3iD worldPos);
    std::shared_ptr<Cauldron> GetCauldron(Vector3iD worldPos);
    std::shared_ptr<BrewingStand> GetBrewingStand(Vector3iD worldPos);
    std::shared_ptr<Dropper> GetHopper(Vector3iD worldPos);
    std::shared_ptr<PistonEngine> GetPiston(Vector3iD worldPos);  // spare
    std::shared_ptr<Torch> GetTorch(Vector3iD worldPos);
    std::shared_ptr<Campfire> GetCampfire(Vector3iD worldPos);
    std::shared_ptr<Sign> GetSign(Vector3iD worldPos, ItemId itemId);
    // Of the kind that the block belongs to.
    std::shared_ptr<ITileEntity> GetTileEntity(ItemId block, Vector3iD worldPos) {
        return RepairTileEntity(block, worldPos);
    }
    // Of the kind that the cell holds.
    std::shared_ptr<ITileEntity> GetTileEntity(const BlockDataPosition& position);
    // What items can be pushed into.
    std::shared_ptr<Backpack> GetContainer(Vector3iD facingPos);
    // Makes none.
    std::shared_ptr<IComparatorInput> GetComparatorInput(Vector3iD worldPos);

protected:
    // What the manager of `lookupId` keeps there; a new one when it keeps none and the cell is of that very id.
    virtual std::shared_ptr<ITileEntity> RepairTileEntity(ItemId lookupId, Vector3iD worldPos) = 0;

private:
    template <class Kind>
    std::shared_ptr<Kind> Get(ItemId lookupId, Vector3iD worldPos);
    template <class Manager>
    Manager* ManagerOf(ItemId itemId);
};

}  // namespace Vantor::Cubora
