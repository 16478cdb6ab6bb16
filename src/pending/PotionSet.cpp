/*
 * Potion lookup notes the call and returns null for every type and setting.
 */
#include "items/PotionSet.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Potion> PotionSet::GetPotion(PotionType, int, bool, int64_t, int64_t, bool) {
    Pending("PotionSet::GetPotion");
    return nullptr;
}

}  // namespace Vantor::Cubora
