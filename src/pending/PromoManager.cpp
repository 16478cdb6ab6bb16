/*
 * Calls Pending on construction and on a promo data request, which returns nothing to the caller.
 */
#include "services/PromoManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PromoManager::PromoManager() {
    Pending("PromoManager::PromoManager");
}
void PromoManager::GetPromoData() {
    Pending("PromoManager::GetPromoData");
}

}  // namespace Vantor::Cubora
