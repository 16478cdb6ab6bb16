/*
 * Registers SkinBanner as a component whose get and put pool hooks just call Pending.
 */
#include "ui/menu/SkinBanner.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkinBanner);

void SkinBanner::OnGetFromPool() {
    Pending("SkinBanner::OnGetFromPool");
}
void SkinBanner::OnPutToPool() {
    Pending("SkinBanner::OnPutToPool");
}

}  // namespace Vantor::Cubora
