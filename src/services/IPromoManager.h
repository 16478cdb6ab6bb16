#pragma once

namespace Vantor::Cubora {

// Promotions shown in the menu.
class IPromoManager {
public:
    virtual ~IPromoManager() = default;
};

}  // namespace Vantor::Cubora
