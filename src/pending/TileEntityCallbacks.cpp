#include "network/p2p/TileEntityCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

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
