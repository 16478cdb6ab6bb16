#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

struct PromoData {
    Engine::Ref<Engine::Sprite> Sprite, Icon;
    std::string PromoName, ShopUrl;
};

// Promotions of the maker's other products, shown in the menu.
class IPromoManager {
public:
    virtual ~IPromoManager() = default;
    // May be null.
    virtual std::shared_ptr<PromoData> ActivePromo() const = 0;  // spare
    // Chooses the active promotion, and raises the event with it. Nothing is raised while the web API has named none.
    virtual void GetPromoData() = 0;
    Engine::Event<std::shared_ptr<PromoData>> CheckPromoCompleted;
};

}  // namespace Vantor::Cubora
