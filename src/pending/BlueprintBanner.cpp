/*
 * Registers the component and gives it pool hooks that do nothing beyond calling Pending.
 */
#include "blueprints/BlueprintBanner.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintBanner);

void BlueprintBanner::OnGetFromPool() {
    Pending("BlueprintBanner::OnGetFromPool");
}
void BlueprintBanner::OnPutToPool() {
    Pending("BlueprintBanner::OnPutToPool");
}

}  // namespace Vantor::Cubora
