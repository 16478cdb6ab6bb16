#pragma once

#include <cstdint>
#include <memory>

#include "shared/types/PotionType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What a potion does to the creature that took it.
class Potion {
public:
    virtual ~Potion() = default;

    // In ticks; 0 for what works at once.
    virtual int64_t Duration() const = 0;
};

class PotionSet {
public:
    // Null for a type that does nothing. A duration of 0 takes that of the kind.
    static std::shared_ptr<Potion> GetPotion(PotionType type, int level, bool isArrow, int64_t duration = 0,
                                             int64_t fullDuration = 0, bool isStatusEffect = false);
};

}  // namespace Vantor::Cubora
