#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

struct PromoData {
    Engine::Ref<Engine::Sprite> Sprite, Icon;
    std::string Text, PromoName, ShopUrl;
};

// Promotions shown in the menu.
class IPromoManager {
public:
    virtual ~IPromoManager() = default;
    // Prepares the active promotion, and raises the event with it, or with null.
    virtual void GetPromoData() = 0;
    Engine::Event<std::shared_ptr<PromoData>> CheckPromoCompleted;
};

}  // namespace Vantor::Cubora
