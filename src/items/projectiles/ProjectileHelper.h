#pragma once
#include <memory>

#include "engine/maths/Maths.h"
#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

class IServiceLocator;
class Item;

namespace ProjectileHelper {

struct Shot {
    std::shared_ptr<Item> item, weapon;
    Orbweave::DamageType damageType{};
    Engine::Vector3 shootPos;
    float speed = 0;
    Engine::Vector3 angle;  // in degrees
    int damage = 0;
    Engine::Vector3 shootDirection, damageDirection;
};

void ShootProjectile(IServiceLocator& container, const Shot& shot);

}  // namespace ProjectileHelper

}  // namespace Vantor::Cubora
