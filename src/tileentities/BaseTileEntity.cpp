#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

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
