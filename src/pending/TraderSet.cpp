/*
 * Returns a default TraderConfiguration for any entity id, after calling Pending.
 */
#include "entities/catalogue/TraderSet.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

TraderConfiguration TraderSet::GetTraderConfiguration(Orbweave::EntityId) {
    Pending("TraderSet::GetTraderConfiguration");
    return {};
}

}  // namespace Vantor::Cubora
