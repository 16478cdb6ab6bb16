/*
 * Keeps the one player who uses a tile entity: Lock refuses while anyone holds it, even the same
 * player, and UnLock always succeeds.
 */
#include "tileentities/BaseTileEntity.h"

#include "player/IPlayerController.h"

namespace Vantor::Cubora {

void BaseTileEntity::SetInteractPlayerController(IPlayerController* playerController) {
    _user = playerController;
}

bool BaseTileEntity::Lock(IPlayerController* playerController) {
    if (_user) return false;
    _user = playerController;
    return true;
}

bool BaseTileEntity::UnLock() {
    _user = nullptr;
    return true;
}

}  // namespace Vantor::Cubora
