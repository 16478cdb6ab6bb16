#include "tileentities/ITileEntityManager.h"

#include "player/Backpack.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/KindManagers.h"
#include "tileentities/TileKinds.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

bool ITileEntityManager::IsTileEntity(ItemId itemId) {
    return TileKindOf(itemId) || itemId == ItemId::Sign_item;
}

template <class Manager>
Manager* ITileEntityManager::ManagerOf(ItemId itemId) {
    return dynamic_cast<Manager*>(GetTileEntityManager(itemId));
}

template <class Kind>
std::shared_ptr<Kind> ITileEntityManager::Get(ItemId lookupId, Vector3iD worldPos) {
    return std::dynamic_pointer_cast<Kind>(RepairTileEntity(lookupId, worldPos));
}

// clang-format off
ChestManager* ITileEntityManager::ChestManager() { return ManagerOf<Cubora::ChestManager>(ItemId::Chest); }
FurnaceManager* ITileEntityManager::FurnaceManager() { return ManagerOf<Cubora::FurnaceManager>(ItemId::Furnace); }
BedManager* ITileEntityManager::BedManager() { return ManagerOf<Cubora::BedManager>(ItemId::Bed); }
DoorManager* ITileEntityManager::DoorManager() { return ManagerOf<Cubora::DoorManager>(ItemId::Wooden_door); }
EnchantmentTableManager* ITileEntityManager::EnchantmentTableManager() { return ManagerOf<Cubora::EnchantmentTableManager>(ItemId::Enchantment_Table); }
MobSpawnerManager* ITileEntityManager::MobSpawnerManager() { return ManagerOf<Cubora::MobSpawnerManager>(ItemId::Monster_Spawner); }
SignManager* ITileEntityManager::SignManager() { return ManagerOf<Cubora::SignManager>(ItemId::Wall_Sign); }
ItemFrameManager* ITileEntityManager::ItemFrameManager() { return ManagerOf<Cubora::ItemFrameManager>(ItemId::Item_Frame); }
AnvilManager* ITileEntityManager::AnvilManager() { return ManagerOf<Cubora::AnvilManager>(ItemId::Anvil); }
CraftingTableManager* ITileEntityManager::CraftingTableManager() { return ManagerOf<Cubora::CraftingTableManager>(ItemId::Crafting_Table); }
DropperManager* ITileEntityManager::DropperManager() { return ManagerOf<Cubora::DropperManager>(ItemId::Dropper); }
DispenserManager* ITileEntityManager::DispenserManager() { return ManagerOf<Cubora::DispenserManager>(ItemId::Dispenser); }
CauldronManager* ITileEntityManager::CauldronManager() { return ManagerOf<Cubora::CauldronManager>(ItemId::Cauldron); }
BrewingStandManager* ITileEntityManager::BrewingStandManager() { return ManagerOf<Cubora::BrewingStandManager>(ItemId::Brewing_stand); }
HopperManager* ITileEntityManager::HopperManager() { return ManagerOf<Cubora::HopperManager>(ItemId::Hopper); }
PistonManager* ITileEntityManager::PistonManager() { return ManagerOf<Cubora::PistonManager>(ItemId::Piston); }
TorchManager* ITileEntityManager::TorchManager() { return ManagerOf<Cubora::TorchManager>(ItemId::Torch); }
CampfireManager* ITileEntityManager::CampfireManager() { return ManagerOf<Cubora::CampfireManager>(ItemId::Campfire); }

std::shared_ptr<Chest> ITileEntityManager::GetChest(Vector3iD at) { return Get<Chest>(ItemId::Chest, at); }
std::shared_ptr<Furnace> ITileEntityManager::GetFurnace(Vector3iD at) { return Get<Furnace>(ItemId::Furnace, at); }
std::shared_ptr<Bed> ITileEntityManager::GetBed(Vector3iD at) { return Get<Bed>(ItemId::Bed, at); }
std::shared_ptr<Door> ITileEntityManager::GetDoor(Vector3iD at) { return Get<Door>(ItemId::Wooden_door, at); }
std::shared_ptr<EnchantmentTable> ITileEntityManager::GetEnchantmentTable(Vector3iD at) { return Get<EnchantmentTable>(ItemId::Enchantment_Table, at); }
std::shared_ptr<MobSpawner> ITileEntityManager::GetMobSpawner(Vector3iD at) { return Get<MobSpawner>(ItemId::Monster_Spawner, at); }
std::shared_ptr<ItemFrame> ITileEntityManager::GetItemFrame(Vector3iD at) { return Get<ItemFrame>(ItemId::Item_Frame, at); }
std::shared_ptr<Anvil> ITileEntityManager::GetAnvil(Vector3iD at) { return Get<Anvil>(ItemId::Anvil, at); }
std::shared_ptr<CraftingTable> ITileEntityManager::GetCraftingTable(Vector3iD at) { return Get<CraftingTable>(ItemId::Crafting_Table, at); }
std::shared_ptr<Dropper> ITileEntityManager::GetDropper(Vector3iD at) { return Get<Dropper>(ItemId::Dropper, at); }
std::shared_ptr<Dropper> ITileEntityManager::GetDispenser(Vector3iD at) { return Get<Dropper>(ItemId::Dispenser, at); }
std::shared_ptr<Cauldron> ITileEntityManager::GetCauldron(Vector3iD at) { return Get<Cauldron>(ItemId::Cauldron, at); }
std::shared_ptr<BrewingStand> ITileEntityManager::GetBrewingStand(Vector3iD at) { return Get<BrewingStand>(ItemId::Brewing_stand, at); }
std::shared_ptr<Dropper> ITileEntityManager::GetHopper(Vector3iD at) { return Get<Dropper>(ItemId::Hopper, at); }
std::shared_ptr<PistonEngine> ITileEntityManager::GetPiston(Vector3iD at) { return Get<PistonEngine>(ItemId::Piston, at); }
std::shared_ptr<Torch> ITileEntityManager::GetTorch(Vector3iD at) { return Get<Torch>(ItemId::Torch, at); }
std::shared_ptr<Campfire> ITileEntityManager::GetCampfire(Vector3iD at) { return Get<Campfire>(ItemId::Campfire, at); }
std::shared_ptr<Sign> ITileEntityManager::GetSign(Vector3iD at, ItemId itemId) { return Get<Sign>(itemId, at); }
// clang-format on

bool ITileEntityManager::RegisterTileEntity(ItemId itemId, Vector3iD worldBlockPos, const BlockData& data,
                                            const std::string& blockName) {
    IBaseTileEntityManager* manager = GetTileEntityManager(itemId);
    if (!manager || manager->RegisterEntity(worldBlockPos, blockName)) return true;
    manager->UpdateTileEntityData(worldBlockPos, data);
    return false;
}

void ITileEntityManager::UpdateTileEntityData(ItemId itemId, Vector3iD worldBlockPos, const BlockData& data) {
    if (IBaseTileEntityManager* manager = GetTileEntityManager(itemId))
        manager->UpdateTileEntityData(worldBlockPos, data);
}

std::shared_ptr<ITileEntity> ITileEntityManager::GetTileEntity(const BlockDataPosition& position) {
    const TileKind* kind = TileKindOf(position.BlockData().ItemId());
    if (!kind || !position.Chunk) return nullptr;
    return RepairTileEntity(kind->Blocks.front(), position.Address());
}

std::shared_ptr<Backpack> ITileEntityManager::GetContainer(Vector3iD facingPos) {
    for (ItemId kind : {ItemId::Dropper, ItemId::Dispenser, ItemId::Chest, ItemId::Hopper})
        if (auto container = Get<Backpack>(kind, facingPos)) return container;
    return nullptr;
}

std::shared_ptr<IComparatorInput> ITileEntityManager::GetComparatorInput(Vector3iD worldPos) {
    for (const TileKind& kind : TileKinds()) {
        IBaseTileEntityManager* manager = GetTileEntityManager(kind.Blocks.front());
        if (!manager) continue;
        if (auto input = std::dynamic_pointer_cast<IComparatorInput>(manager->GetEntity(worldPos))) return input;
    }
    return nullptr;
}

}  // namespace Vantor::Cubora
