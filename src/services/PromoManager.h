#pragma once
#include "services/IPromoManager.h"

namespace Vantor::Cubora {

// The game's own.
class PromoManager : public IPromoManager {
public:
    PromoManager();
};

}  // namespace Vantor::Cubora
