#include "network/p2p/TileEntityCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void TileEntityCallbacks::SendUpdateItemFrame(ItemFrame&) {
    Pending("TileEntityCallbacks::SendUpdateItemFrame");
}

}  // namespace Vantor::Cubora
