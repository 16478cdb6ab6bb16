/*
 * Takes notice of tile entity changes through one Send method per kind, and of incoming updates
 * through OnEvent. The Send methods call Pending and leave the tile entity they get by reference
 * unmodified.
 */
#include "network/p2p/TileEntityCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void TileEntityCallbacks::Listen() {
    Pending("TileEntityCallbacks::Listen");
}
// Ignores incoming updates without a Pending call, so a received event leaves no trace here.
void TileEntityCallbacks::OnEvent(const UpdateTileEntityEvent&) {}

void TileEntityCallbacks::SendUpdateChest(Chest&, const Item&, int, ChestEventType) {
    Pending("TileEntityCallbacks::SendUpdateChest");
}

// The item pointer admits null, unlike the reference in SendUpdateChest; nothing here dereferences
// it.
void TileEntityCallbacks::SendUpdateFurnace(Furnace&, const Item*, int, FurnaceEventType) {
    Pending("TileEntityCallbacks::SendUpdateFurnace");
}

void TileEntityCallbacks::SendUpdateBrewingStand(BrewingStand&, const Item*, int, BrewingStandEventType) {
    Pending("TileEntityCallbacks::SendUpdateBrewingStand");
}

void TileEntityCallbacks::SendUpdateItemFrame(ItemFrame&) {
    Pending("TileEntityCallbacks::SendUpdateItemFrame");
}

void TileEntityCallbacks::SendUpdateSign(Sign&) {
    Pending("TileEntityCallbacks::SendUpdateSign");
}

void TileEntityCallbacks::SendUpdateCauldron(Cauldron&) {
    Pending("TileEntityCallbacks::SendUpdateCauldron");
}

void TileEntityCallbacks::SendUpdateMobSpawner(MobSpawner&) {
    Pending("TileEntityCallbacks::SendUpdateMobSpawner");
}

}  // namespace Vantor::Cubora
