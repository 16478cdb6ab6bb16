#pragma once
#include <algorithm>

#include "network/minigames/DataMapper.h"

namespace Vantor::Cubora {

// What another device says of a hit, within what the game itself can deal: a push is walked step by step.
struct Blow {
    static constexpr float MostDamage = 100, MostPush = 20;

    Blow(float damage, Vector3f direction)
        : Damage(std::clamp(damage, 0.0f, MostDamage)), Direction(DataMapper::Convert(direction)) {
        if (Direction.Length() > MostPush) Direction = Direction.Normalised() * MostPush;
    }

    const float Damage;
    Engine::Vector3 Direction;
};

}  // namespace Vantor::Cubora
