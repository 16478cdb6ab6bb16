#include "tileentities/TileEntityManager.h"

#include "frame/services/IServiceLocator.h"
#include "tileentities/KindManagers.h"

namespace Vantor::Cubora {

namespace {

constexpr ItemId DisposalOrder[] = {
    ItemId::Furnace,   ItemId::Chest,      ItemId::Wooden_door,       ItemId::Bed,           ItemId::Monster_Spawner,
    ItemId::Wall_Sign, ItemId::Item_Frame, ItemId::Enchantment_Table, ItemId::Anvil,         ItemId::Crafting_Table,
    ItemId::Dropper,   ItemId::Dispenser,  ItemId::Cauldron,          ItemId::Brewing_stand, ItemId::Hopper,
    ItemId::Piston,    ItemId::Torch,      ItemId::Campfire};

}  // namespace

template <class Manager>
void TileEntityManager::Add(IServiceLocator* container, std::initializer_list<ItemId> blocks) {
    const auto manager = std::make_shared<Manager>(container);
    for (ItemId block : blocks) _managers.at(static_cast<size_t>(block)) = manager;
}

TileEntityManager::TileEntityManager(IServiceLocator* container) : _container(container) {
    container->EjectedGame().Subscribe(this, &TileEntityManager::OnEjectedGame);
    Add<Cubora::ChestManager>(container, {ItemId::Chest});
    Add<Cubora::FurnaceManager>(container, {ItemId::Furnace, ItemId::Burning_Furnace});
    Add<Cubora::BedManager>(container, {ItemId::Bed});
    Add<Cubora::DoorManager>(container, {ItemId::Wooden_door, ItemId::Iron_Door});
    Add<Cubora::EnchantmentTableManager>(container, {ItemId::Enchantment_Table});
    Add<Cubora::MobSpawnerManager>(container, {ItemId::Monster_Spawner});
    Add<Cubora::SignManager>(container, {ItemId::Wall_Sign, ItemId::Standing_Sign});
    Add<Cubora::ItemFrameManager>(container, {ItemId::Item_Frame});
    Add<Cubora::AnvilManager>(container, {ItemId::Anvil});
    Add<Cubora::CraftingTableManager>(container, {ItemId::Crafting_Table});
    Add<Cubora::DropperManager>(container, {ItemId::Dropper});
    Add<Cubora::DispenserManager>(container, {ItemId::Dispenser});
    Add<Cubora::CauldronManager>(container, {ItemId::Cauldron});
    Add<Cubora::BrewingStandManager>(container, {ItemId::Brewing_stand});
    Add<Cubora::HopperManager>(container, {ItemId::Hopper});
    Add<Cubora::PistonManager>(container, {ItemId::Piston, ItemId::Sticky_Piston, ItemId::Piston_Extension});
    Add<Cubora::TorchManager>(container,
                              {ItemId::Torch, ItemId::Redstone_Torch_inactive, ItemId::Redstone_Torch_active});
    Add<Cubora::CampfireManager>(container, {ItemId::Campfire});
}

BaseTileEntityManager* TileEntityManager::Find(ItemId itemId) const {
    const auto index = static_cast<size_t>(itemId);
    return index < _managers.size() ? _managers[index].get() : nullptr;
}

IBaseTileEntityManager* TileEntityManager::GetTileEntityManager(ItemId itemId) {
    return Find(itemId);
}

void TileEntityManager::UnregisterTileEntity(const BlockData& block, Vector3iD worldBlockPos) {
    const ItemId id = block.ItemId();
    if (id == ItemId::Bed) return BedManager()->DestroyBed(worldBlockPos);
    if (id == ItemId::Wooden_door || id == ItemId::Iron_Door) return DoorManager()->DestroyDoor(worldBlockPos);
    if (BaseTileEntityManager* manager = Find(id)) manager->UnregisterEntity(worldBlockPos);
}

void TileEntityManager::UnregisterTileEntitiesOnChunk(Chunk2i chunkPos) {
    for (ItemId kind : DisposalOrder) Find(kind)->UnregisterEntitiesOnChunk(chunkPos);
}

void TileEntityManager::UnregisterTileEntities() {
    for (ItemId kind : DisposalOrder) Find(kind)->UnregisterAllEntity();
}

std::shared_ptr<ITileEntity> TileEntityManager::RepairTileEntity(ItemId lookupId, Vector3iD worldPos) {
    BaseTileEntityManager* manager = Find(lookupId);
    if (!manager) return nullptr;
    if (std::shared_ptr<ITileEntity> entity = manager->GetEntity(worldPos)) return entity;
    return manager->CellAt(worldPos).ItemId() == lookupId ? manager->Repair(worldPos) : nullptr;
}

void TileEntityManager::OnEjectedGame() {
    _container->EjectedGame().Unsubscribe(this, &TileEntityManager::OnEjectedGame);
    for (ItemId kind : DisposalOrder) Find(kind)->Dispose();
    _container = nullptr;
}

}  // namespace Vantor::Cubora
