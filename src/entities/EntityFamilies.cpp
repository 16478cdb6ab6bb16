/*
 * Pairs grown kinds with their young ones by fixed ids; a kind without a counterpart comes back
 * unchanged. A new young kind has to be added to both mappings and to IsChildEntity.
 */
#include "entities/EntityFamilies.h"

#include "entities/SpawnEgg.h"

namespace Vantor::Cubora {

EntityId Helper::GetChildFromAdultID(EntityId adult) {
    // This relies on the order of EntityId: whatever lies from Farmer to Leatherworker counts as a
    // trader.
    bool trader = (adult >= EntityId::Farmer && adult <= EntityId::Leatherworker) || adult == EntityId::Trader;
    if (trader) return EntityId::TraderBaby;
    if (adult == EntityId::Zombie) return EntityId::ZombieBaby;
    return adult == EntityId::ZombieTrader ? EntityId::ZombieTraderBaby : adult;
}

EntityId Helper::GetAdultFromChildID(EntityId child) {
    switch (child) {
        // Not the reverse of GetChildFromAdultID: all trades share one baby, so the old trade is
        // lost.
        case EntityId::TraderBaby: return SpawnEgg::GetRandomTrader();
        case EntityId::ZombieBaby: return EntityId::Zombie;
        case EntityId::ZombieTraderBaby: return EntityId::ZombieTrader;
        default: return child;
    }
}

bool Helper::IsChildEntity(EntityId id) {
    return id == EntityId::TraderBaby || id == EntityId::ZombieBaby || id == EntityId::ZombieTraderBaby;
}

bool Helper::IsSpectator(EntityId id) {
    return id == EntityId::SpectatorBoy || id == EntityId::SpectatorGirl;
}

}  // namespace Vantor::Cubora
