#include "services/PromoManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PromoManager::PromoManager() {
    Pending("PromoManager::PromoManager");
}

}  // namespace Vantor::Cubora
