#pragma once
#include <memory>

namespace Vantor::Cubora {

class Item;

class CrossbowHelper {
public:
    // What the crossbow is loaded with; null for nothing.
    static std::shared_ptr<Item> GetProjectile(const Item& crossbow);
};

}  // namespace Vantor::Cubora
