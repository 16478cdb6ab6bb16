#include "entities/ai/SpawnManagerExtentions.h"

#include <algorithm>

namespace Vantor::Cubora {

using enum Orbweave::EntityId;

// clang-format off
constexpr Orbweave::EntityId Allowed[] = {
    Zombie, Pig, Chicken, Cow, Sheep, Spider, Skeleton, Creeper, PrimedTNT, Lion, Scorpion, PolarBear, GrizzlyBear,
    PeacefulFish, AggressiveFish, Blueprint, Mummy, BlackSkeleton, Mantis, Farmer, Fisherman, Shepherd, Fletcher,
    Librarian, Cleric, Armorer, WeaponSmith, ToolSmith, Butcher, Leatherworker, Trader, Boat, Cart, CartChest,
    CartHopper, CartTNT, Witch, Enderman, IronGolem, Ghast, Slime, Fireball, ZombieTrader, SpectatorBoy, SpectatorGirl,
    TraderBaby, ZombieBaby, ZombieTraderBaby, Rocket, Distributor, DistributorIron, DistributorGold, DistributorDiamond,
    Shopkeeper, ShopkeeperEggWars,
};
// clang-format on

bool SpawnManagerExtentions::IsAllowedEntityId(Orbweave::EntityId id) {
    return std::ranges::find(Allowed, id) != std::end(Allowed);
}

}  // namespace Vantor::Cubora
