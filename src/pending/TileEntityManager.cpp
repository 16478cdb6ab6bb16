/*
 * Looks up, registers and unregisters tile entities by position. The typed getters return null for
 * any position, RegisterTileEntity returns false and the unregister methods remove nothing, so a
 * lookup gives the same answer before and after registration. GetTileEntityManager differs: it
 * hands out a real object, one KindManager shared by every item id. Callers of the typed getters
 * must test the pointer before use.
 */
#include "tileentities/TileEntityManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

namespace {

// Concrete manager local to this file. Inheriting the base constructors lets it be built from a
// single locator argument, null included.
struct KindManager : BaseTileEntityManager {
    using BaseTileEntityManager::BaseTileEntityManager;

    // The label passed to Pending names the interface, IBaseTileEntityManager, not KindManager.
    bool RegisterEntity(Vector3i, const std::string&) override {
        Pending("IBaseTileEntityManager::RegisterEntity");
        return false;
    }
};

}  // namespace

// The bed and sign managers get the locator in the initializer list, before the body runs.
TileEntityManager::TileEntityManager(IServiceLocator* container) : _beds(container), _signs(container) {
    Pending("TileEntityManager::TileEntityManager");
}
IBaseTileEntityManager* TileEntityManager::GetTileEntityManager(ItemId) {
    Pending("TileEntityManager::GetTileEntityManager");
    // Built with a null locator on the first call and kept until exit, so the returned pointer
    // stays valid and callers must not delete it.
    static KindManager manager(nullptr);
    return &manager;
}
std::shared_ptr<Anvil> TileEntityManager::GetAnvil(Vector3i) {
    Pending("TileEntityManager::GetAnvil");
    return {};
}
std::shared_ptr<Bed> TileEntityManager::GetBed(Vector3i) {
    Pending("TileEntityManager::GetBed");
    return {};
}
std::shared_ptr<BrewingStand> TileEntityManager::GetBrewingStand(Vector3i) {
    Pending("TileEntityManager::GetBrewingStand");
    return {};
}
std::shared_ptr<Campfire> TileEntityManager::GetCampfire(Vector3i) {
    Pending("TileEntityManager::GetCampfire");
    return {};
}
std::shared_ptr<Cauldron> TileEntityManager::GetCauldron(Vector3i) {
    Pending("TileEntityManager::GetCauldron");
    return {};
}
std::shared_ptr<Chest> TileEntityManager::GetChest(Vector3i) {
    Pending("TileEntityManager::GetChest");
    return {};
}
std::shared_ptr<CraftingTable> TileEntityManager::GetCraftingTable(Vector3i) {
    Pending("TileEntityManager::GetCraftingTable");
    return {};
}
std::shared_ptr<Door> TileEntityManager::GetDoor(Vector3i) {
    Pending("TileEntityManager::GetDoor");
    return {};
}
// Dispensers and hoppers share the Dropper type with GetDropper, so the return type alone does not
// tell them apart.
std::shared_ptr<Dropper> TileEntityManager::GetDispenser(Vector3i) {
    Pending("TileEntityManager::GetDispenser");
    return {};
}
std::shared_ptr<Dropper> TileEntityManager::GetDropper(Vector3i) {
    Pending("TileEntityManager::GetDropper");
    return {};
}
std::shared_ptr<Dropper> TileEntityManager::GetHopper(Vector3i) {
    Pending("TileEntityManager::GetHopper");
    return {};
}
std::shared_ptr<EnchantmentTable> TileEntityManager::GetEnchantmentTable(Vector3i) {
    Pending("TileEntityManager::GetEnchantmentTable");
    return {};
}
std::shared_ptr<Furnace> TileEntityManager::GetFurnace(Vector3i) {
    Pending("TileEntityManager::GetFurnace");
    return {};
}
std::shared_ptr<ItemFrame> TileEntityManager::GetItemFrame(Vector3i) {
    Pending("TileEntityManager::GetItemFrame");
    return {};
}
bool TileEntityManager::RegisterTileEntity(ItemId, Vector3i, const BlockData&, const std::string&) {
    Pending("TileEntityManager::RegisterTileEntity");
    return false;
}
void TileEntityManager::UnregisterTileEntity(const BlockData&, Vector3i) {
    Pending("TileEntityManager::UnregisterTileEntity");
}
void TileEntityManager::UnregisterTileEntitiesOnChunk(Chunk2i) {
    Pending("TileEntityManager::UnregisterTileEntitiesOnChunk");
}

}  // namespace Vantor::Cubora
