#pragma once

#include <memory>
#include <string>

#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Anvil;
class Bed;
class BedManager;
class BrewingStand;
class Campfire;
class Cauldron;
class Chest;
class CraftingTable;
class Door;
class Dropper;
class EnchantmentTable;
class Furnace;
class IBaseTileEntityManager;
class ItemFrame;
class SignManager;

// Where the managers of each kind of tile entity are found. The look-ups give null when there is none at the position.
class ITileEntityManager {
public:
    virtual ~ITileEntityManager() = default;

    // Of the kind that a block belongs to; null for a block without tile entities.
    virtual IBaseTileEntityManager* GetTileEntityManager(ItemId itemId) = 0;

    virtual Cubora::BedManager* BedManager() = 0;
    virtual Cubora::SignManager* SignManager() = 0;

    virtual std::shared_ptr<Anvil> GetAnvil(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Bed> GetBed(Vector3i worldPos) = 0;
    virtual std::shared_ptr<BrewingStand> GetBrewingStand(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Campfire> GetCampfire(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Cauldron> GetCauldron(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Chest> GetChest(Vector3i worldPos) = 0;
    virtual std::shared_ptr<CraftingTable> GetCraftingTable(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Door> GetDoor(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Dropper> GetDispenser(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Dropper> GetDropper(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Dropper> GetHopper(Vector3i worldPos) = 0;
    virtual std::shared_ptr<EnchantmentTable> GetEnchantmentTable(Vector3i worldPos) = 0;
    virtual std::shared_ptr<Furnace> GetFurnace(Vector3i worldPos) = 0;
    virtual std::shared_ptr<ItemFrame> GetItemFrame(Vector3i worldPos) = 0;

    // A new one for a block of this kind; nothing happens for blocks without tile entities.
    virtual bool RegisterTileEntity(ItemId itemId, Vector3i worldBlockPos, const BlockData& data,
                                    const std::string& blockName) = 0;
    virtual void UnregisterTileEntity(const BlockData& block, Vector3i worldBlockPos) = 0;
    // Forgets the tile entities of a column that is being unloaded.
    virtual void UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) = 0;
};

}  // namespace Vantor::Cubora
