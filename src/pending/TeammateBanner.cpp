/*
 * Registers TeammateBanner as a component; its pool hooks call Pending and leave the banner
 * untouched.
 */
#include "ui/hud/TeammateBanner.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TeammateBanner);

void TeammateBanner::OnGetFromPool() {
    Pending("TeammateBanner::OnGetFromPool");
}
void TeammateBanner::OnPutToPool() {
    Pending("TeammateBanner::OnPutToPool");
}

}  // namespace Vantor::Cubora
