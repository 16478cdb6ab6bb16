/*
 * Registers LanguageBanner as a component, with pool hooks that only note the call and leave the
 * banner's state as it was.
 */
#include "ui/menu/LanguageBanner.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(LanguageBanner);

void LanguageBanner::OnGetFromPool() {
    Pending("LanguageBanner::OnGetFromPool");
}
void LanguageBanner::OnPutToPool() {
    Pending("LanguageBanner::OnPutToPool");
}

}  // namespace Vantor::Cubora
