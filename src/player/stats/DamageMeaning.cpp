/*
 * Answers two questions about a kind of damage: whether it gets through the short immunity after a
 * hit, and which message a dead player reads. Both start from switches with a default, so a new
 * DamageType compiles without an entry here and then gets the generic message and no way past the
 * immunity. The message goes from damage type to text key, then to localized text, and takes in
 * the killer's name last. Nothing is stored between calls.
 */
#include "player/stats/DamageMeaning.h"

#include "frame/texts/Localized.h"

namespace Vantor::Cubora {

namespace {

// Some causes share a key: Blast and RocketBlast read alike, and so do Fire, AfterBurning and
// Campfire. A type without its own case, such as None or Lightning, ends at the plain Slain.
UIElement DeathText(DamageType cause) {
    switch (cause) {
        case DamageType::Mob: return UIElement::SlainByMonster;
        case DamageType::Hunger: return UIElement::SlainByHunger;
        case DamageType::Drowning: return UIElement::SlainByDrowning;
        case DamageType::Blast:
        case DamageType::RocketBlast: return UIElement::SlainByBlast;
        case DamageType::Cactus: return UIElement::SlainByCactus;
        case DamageType::Player: return UIElement::SlainByPlayer;
        case DamageType::Falling: return UIElement::SlainByFalling;
        case DamageType::Fire:
        case DamageType::AfterBurning:
        case DamageType::Campfire: return UIElement::SlainByFire;
        case DamageType::Suffocation: return UIElement::SlainBySuffocation;
        case DamageType::Lava: return UIElement::SlainByLava;
        case DamageType::Zombie: return UIElement::SlainByZombie;
        case DamageType::Spider: return UIElement::SlainBySpider;
        case DamageType::Skeleton: return UIElement::SlainBySkeleton;
        case DamageType::Lion: return UIElement::SlainByLion;
        case DamageType::Scorpion: return UIElement::SlainByScorpion;
        case DamageType::PolarBear: return UIElement::SlainByPolarBear;
        case DamageType::GrizzlyBear: return UIElement::SlainByBear;
        case DamageType::ServerPlayer: return UIElement::SlainByServerPlayer;
        case DamageType::AggressiveFish: return UIElement::SlainByPiranha;
        case DamageType::Mummy: return UIElement::SlainByMummy;
        case DamageType::BlackSkeleton: return UIElement::SlainByBlackSkeleton;
        case DamageType::Mantis: return UIElement::SlainByMantis;
        case DamageType::Anvil: return UIElement::SlainByAnvil;
        case DamageType::Magma: return UIElement::SlainByMagma;
        case DamageType::Potion: return UIElement::SlainByPotion;
        case DamageType::Wolf: return UIElement::SlainByWolf;
        case DamageType::IronGolem: return UIElement::SlainByGolem;
        case DamageType::Enderman: return UIElement::SlainByEnderman;
        case DamageType::Ghast: return UIElement::SlainByGhast;
        case DamageType::Slime: return UIElement::SlainBySlime;
        case DamageType::ZombieTrader: return UIElement::SlainByZombieTrader;
        case DamageType::EnderPearl: return UIElement::SlainByEnderPearl;
        default: return UIElement::Slain;
    }
}

}  // namespace

// None is listed too, so damage without a kind also ignores the wait after the last hit.
bool Helper::DamageDespiteImmunity(DamageType damageType) {
    switch (damageType) {
        case DamageType::None:
        case DamageType::Blast:
        case DamageType::Falling:
        case DamageType::Lightning:
        case DamageType::Lava:
        case DamageType::Anvil:
        case DamageType::RocketBlast: return true;
        default: return false;
    }
}

// Only the ServerPlayer text has its {0} filled in. With an empty name that type becomes Player
// first, so no message goes out with a gap where the name belongs.
std::string Helper::GetCauseOfDeath(DamageType causeOfDeath, const std::string& enemy) {
    // In a friend's world nobody tells who shot.
    if (causeOfDeath == DamageType::ServerPlayer && enemy.empty()) causeOfDeath = DamageType::Player;
    const std::string text = Localized(DeathText(causeOfDeath));
    return causeOfDeath == DamageType::ServerPlayer ? ReplaceAll(text, "{0}", enemy) : text;
}

}  // namespace Vantor::Cubora
