#pragma once

#include <memory>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;
class Item;

// A crossbow carries its load in its metadata, and shows the kind of it by its decor. Null gives null throughout.
class CrossbowHelper {
public:
    // 0 for what can't be loaded.
    static constexpr uint8_t GetDecorId(Orbweave::ItemId projectile) {
        return projectile == Orbweave::ItemId::Arrow ? 1 : projectile == Orbweave::ItemId::Rocket ? 2 : 0;
    }
    // Copies; the given one stays as it is.
    static std::shared_ptr<Item> GetArmedCrossbow(const Item* crossbow, const Item* projectile);
    static std::shared_ptr<Item> GetDisarmedCrossbow(const Item* crossbow);
    // What the crossbow is loaded with; null for nothing.
    static std::shared_ptr<Item> GetProjectile(const Item& crossbow);
    // The stack as the player lays it into a container or a frame. Friends don't hear of a load, which stays with him.
    static std::shared_ptr<Item> LayDown(std::shared_ptr<Item> stack, IPlayerController& player,
                                         IServiceLocator& container);
};

}  // namespace Vantor::Cubora
