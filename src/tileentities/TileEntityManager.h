#pragma once
#include "tileentities/BedManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/SignManager.h"

namespace Vantor::Cubora {

// The game's own.
class TileEntityManager : public ITileEntityManager {
public:
    explicit TileEntityManager(IServiceLocator* container);

    IBaseTileEntityManager* GetTileEntityManager(ItemId itemId) override;
    Cubora::BedManager* BedManager() override { return &_beds; }
    Cubora::SignManager* SignManager() override { return &_signs; }

    std::shared_ptr<Anvil> GetAnvil(Vector3i worldPos) override;
    std::shared_ptr<Bed> GetBed(Vector3i worldPos) override;
    std::shared_ptr<BrewingStand> GetBrewingStand(Vector3i worldPos) override;
    std::shared_ptr<Campfire> GetCampfire(Vector3i worldPos) override;
    std::shared_ptr<Cauldron> GetCauldron(Vector3i worldPos) override;
    std::shared_ptr<Chest> GetChest(Vector3i worldPos) override;
    std::shared_ptr<CraftingTable> GetCraftingTable(Vector3i worldPos) override;
    std::shared_ptr<Door> GetDoor(Vector3i worldPos) override;
    std::shared_ptr<Dropper> GetDispenser(Vector3i worldPos) override;
    std::shared_ptr<Dropper> GetDropper(Vector3i worldPos) override;
    std::shared_ptr<Dropper> GetHopper(Vector3i worldPos) override;
    std::shared_ptr<EnchantmentTable> GetEnchantmentTable(Vector3i worldPos) override;
    std::shared_ptr<Furnace> GetFurnace(Vector3i worldPos) override;
    std::shared_ptr<ItemFrame> GetItemFrame(Vector3i worldPos) override;

    bool RegisterTileEntity(ItemId itemId, Vector3i worldBlockPos, const BlockData& data,
                            const std::string& blockName) override;
    void UnregisterTileEntity(const BlockData& block, Vector3i worldBlockPos) override;
    void UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) override;

private:
    Cubora::BedManager _beds;
    Cubora::SignManager _signs;
};

}  // namespace Vantor::Cubora
