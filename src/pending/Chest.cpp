/*
 * Sets up a chest's position and block name in its base, while the inventory stays null and
 * GetClosed returns false.
 */
#include "tileentities/Chest.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

// The name is moved into the base, so the constructor body must not read it.
Chest::Chest(IServiceLocator&, bool, Vector3i position, std::shared_ptr<Chest>, std::string blockName, bool)
    : BaseTileEntity(position, std::move(blockName)) {
    Pending("Chest::Chest");
}
void Chest::FillUpChest(const std::vector<std::shared_ptr<Item>>&) {
    Pending("Chest::FillUpChest");
}
void Chest::CheckNeighbour() {
    Pending("Chest::CheckNeighbour");
}
bool Chest::GetClosed() {
    Pending("Chest::GetClosed");
    return false;
}
std::shared_ptr<Backpack> Chest::Inventory() const {
    Pending("Chest::Inventory");
    return {};
}

}  // namespace Vantor::Cubora
