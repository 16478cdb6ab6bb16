#pragma once

namespace Vantor::Cubora {

struct FoodProperties;

// Health, hunger and the other vital values of a player.
class IPlayerStats {
public:
    virtual ~IPlayerStats() = default;

    virtual void EatFood(const FoodProperties& food) = 0;
};

}  // namespace Vantor::Cubora
