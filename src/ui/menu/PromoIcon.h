#pragma once
#include <memory>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

struct PromoData;

// The picture of a promotion, which leads to its panel.
class PromoIcon : public Engine::Component {
public:
    void Show(std::shared_ptr<PromoData> promoData, bool enabled);
};

}  // namespace Vantor::Cubora
