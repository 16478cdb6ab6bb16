#pragma once

#include <memory>
#include <vector>

#include "items/potions/Potion.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

// Makes the effects of potions and of food, a new one at every call.
class PotionSet {
public:
    // Null for a type that does nothing. A duration of 0 takes that of the kind, of which an arrow gives an eighth.
    // Throws std::out_of_range for a level that the kind doesn't have.
    static std::shared_ptr<Potion> GetPotion(PotionType type, int level, bool isArrow, int64_t duration = 0,
                                             int64_t fullDuration = 0, bool isStatusEffect = false);
    // A stored effect, going on where it stood. Null for one that is over and, with a line in the log, for a damaged
    // one.
    static std::shared_ptr<Potion> Restore(const PotionData& data);
    // What eating it does this time.
    static std::vector<std::shared_ptr<Potion>> GetFood(ItemId itemId);
};

}  // namespace Vantor::Cubora
