#pragma once
#include "services/IPromoManager.h"

namespace Vantor::Cubora {

// The game's own.
class PromoManager : public IPromoManager {
public:
    PromoManager();

    void GetPromoData() override;
};

}  // namespace Vantor::Cubora
