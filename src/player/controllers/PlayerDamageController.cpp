/*
 * Decides what a hit does to the local player. ProduceImpact leads it through a row of early
 * exits, from the loading screen to fire resistance; what gets past them may wear armour, set off
 * thorns, take health in Survival and end in a knock-back. In a minigame the hit is only announced
 * and its type remembered, with no health taken here. Two things last between hits: that type and
 * the time of the last upward push.
 */
#include "player/controllers/PlayerDamageController.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "entities/DamageCalculator.h"
#include "entities/IVehicle.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/catalogue/animals/Wolf.h"
#include "entities/effects/IEffectManager.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandsController.h"
#include "player/avatar/hands/ShieldController.h"
#include "shared/util/Utils.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float MinUpPropelInterval = 0.1f;  // seconds
constexpr float LeastBlastForce = 0.05f, BlastForceOffEachArmorPoint = 0.15f;
constexpr int MostThornDamage = 4;
constexpr int WearOfAThornThatPricks = 3, WearOfAThornThatMisses = 1;

}  // namespace

// Types that aren't listed, such as Falling and AfterBurning, neither wear armour nor let thorns
// answer.
bool PlayerDamageController::DecreaseArmor(DamageType type) {
    using enum DamageType;
    constexpr DamageType Wearing[]{
        Mob,      Blast,         Cactus,       Player,    Fire,        Lava,         Zombie,         Spider,
        Skeleton, Lion,          Scorpion,     PolarBear, GrizzlyBear, ServerPlayer, AggressiveFish, PlayerProjectile,
        Mummy,    BlackSkeleton, Mantis,       Anvil,     Magma,       Potion,       Wolf,           IronGolem,
        Enderman, Slime,         ZombieTrader, EnderPearl};
    return std::ranges::find(Wearing, type) != std::end(Wearing);
}

void PlayerDamageController::ProduceImpact(const Hit& hit) {
    if (!_container.World()->IsWorldBuilded()) return;  // behind the loading screen he can't defend himself
    // The shield is asked last, because a hit it stops also sets off its reaction. A hit that the
    // portal or the vehicle already voids mustn't do that.
    if (_player.IsEnteringPortal() || IsCushionedByVehicle(hit) || IsBlockedByShield(hit)) return;
    // Comes before the check for health and fire resistance, so wolves are roused even by a hit
    // that does nothing else.
    if (auto* creature = dynamic_cast<LivingCreature*>(hit.Attacker)) AlertWolves(hit, *creature);

    IPlayerStats& stats = *_player.PlayerStats();
    const IEffectManager& effects = Engine::Need(_player.PlayerMob().Effects());
    const bool isFire = hit.Type == DamageType::Fire || hit.Type == DamageType::AfterBurning;
    if (stats.Health() <= 0 || (isFire && effects.IsFireResistance())) return;
    CatchFire(hit);

    const WorldData& world = _container.GameData()->WorldData;
    const bool isSurvival = world.GameType == GameType::Survival;
    float damage = hit.Value;
    // With a reduction of 30 percent a fall of 10 becomes 7. The lower bound keeps more than 100
    // percent from making the damage negative.
    if (hit.Type == DamageType::Falling) damage *= std::max(0.0f, (100 - effects.PercentFallDamageReducing()) / 100);
    const float throughArmor = DamageCalculator::CalculatePlayerDamageWithArmor(_player, damage, hit.Type);
    if (isSurvival && DecreaseArmor(hit.Type)) {
        // Armour wears only from a hit that is felt; thorns answer without that condition.
        if (damage > 0 && stats.IsFelt(throughArmor, hit.Type)) _player.Armor().Hit(hit.Type);
        if (effects.IsThorns()) AnswerWithThorns(hit);
    }

    const bool isHarmless = Engine::Approximately(throughArmor, 0);
    if (Orbweave::Utils::IsMinigameWorld(world.MultiplayerType)) {
        _miniGamesDamageType = hit.Type;
        // Listeners get the value from before armour and fall reduction. These decide only whether
        // the hit is announced; the type above is kept even for a harmless one.
        if (!isHarmless) _player.ReceiveDamage.Raise(hit.Value, hit.Direction);
        return;
    }
    if (isSurvival && damage > 0) {
        // A hit that armour takes up entirely doesn't push either. One that had no damage to begin
        // with skips this block and still pushes, with the least force.
        if (isHarmless) return;
        damage = throughArmor;
        stats.ReceiveDamage(damage, hit.Type, hit.Attacker ? hit.Attacker->Id() : EntityId::NotSet);
    }
    KnockBack(hit, damage);
}

bool PlayerDamageController::IsCushionedByVehicle(const Hit& hit) const {
    IVehicle* vehicle = _player.PlayerMob().Vehicle();
    // Any vehicle but a Cart takes the fall for its rider.
    return hit.Type == DamageType::Falling && vehicle && !dynamic_cast<Cart*>(&vehicle->Entity());
}

bool PlayerDamageController::IsBlockedByShield(const Hit& hit) const {
    ShieldController& shields = _player.HandsController()->ShieldController();
    const Engine::Vector3 forward = _player.TrForward();
    if (!shields.CheckNegateDamage(hit.Value, forward, hit.Direction)) return false;
    shields.PerformOnNegateAction(hit.Type, hit.Value, forward, hit.Direction,
                                  dynamic_cast<LivingCreature*>(hit.Attacker), hit.Weapon, _player.PlayerMob());
    return true;
}

void PlayerDamageController::AlertWolves(const Hit& hit, LivingCreature& attacker) const {
    _player.PlayerMob().AddEnemy(&attacker);
    for (Entity* entity : _container.SpawnManager()->Entities()) {
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        // The attacker is left out, so a wolf that bites its own owner isn't set on itself.
        auto* wolf = creature && creature != &attacker ? dynamic_cast<Wolf*>(creature->Controller()) : nullptr;
        if (wolf && wolf->IsOwner(_player)) wolf->OnOwnerWasAttacked(_player, hit.Type, hit.Value, attacker);
    }
}

// From the burning weapon of another player.
void PlayerDamageController::CatchFire(const Hit& hit) const {
    const auto* rival = dynamic_cast<PlayerMob*>(hit.Attacker);
    const IEffectManager* weapon = rival ? rival->Effects() : nullptr;
    if (!weapon) return;
    const int ticks = hit.Type == DamageType::PlayerProjectile ? weapon->FireArrowTicks() : weapon->FireTicks();
    if (ticks > 0) _player.PlayerMob().SetFire(ticks);
}

void PlayerDamageController::AnswerWithThorns(const Hit& hit) const {
    if (!hit.Attacker) return;
    std::vector<int> wear;
    int damage = 0;
    for (float chance : _player.PlayerMob().Effects()->GetThornChances()) {
        const bool pricks = RandomManager::NextFloat() < chance;
        wear.push_back(pricks ? WearOfAThornThatPricks : WearOfAThornThatMisses);
        // Thorns don't add up: the last one that pricks sets the damage, from 1 to 4.
        if (pricks) damage = RandomManager::Next(1, MostThornDamage + 1);
    }
    // One thorn's wear is drawn for the whole answer: with {3, 1} it is three or one.
    const int armorHits =
        wear.empty() ? 0 : wear[static_cast<size_t>(RandomManager::Next(static_cast<int>(wear.size())))];
    // Sent even when the damage is 0. No attacker is named, so that thorns on the other side have
    // nobody to answer and the two can't go on pricking each other.
    hit.Attacker->ProduceImpact(static_cast<float>(damage), -hit.Direction, nullptr, hit.Type, nullptr);
    if (auto* rival = dynamic_cast<PlayerMob*>(hit.Attacker))
        for (int i = 0; i < armorHits; i++) rival->PlayerController->Armor().Hit(hit.Type);
}

float PlayerDamageController::KnockBackForce(float damage) {
    constexpr float Least = 0.1f, Most = 2;
    // Damage 2 gives 4 / 3. From 3 upwards the force stays at 2, and below 0.15 at 0.1.
    return std::clamp(2 * damage / 3, Least, Most);
}

void PlayerDamageController::KnockBack(const Hit& hit, float damage) {
    const IPlayerStats& stats = *_player.PlayerStats();
    if (hit.Type == DamageType::Blast || hit.Type == DamageType::RocketBlast) {
        // With 4 armour points the force is 1 - 0.6 = 0.4; from 7 points on it is the least, 0.05.
        const float force = 1 - BlastForceOffEachArmorPoint * static_cast<float>(stats.Armor());
        return _player.Propel(hit.Direction, std::max(LeastBlastForce, force));
    }
    if (hit.Type == DamageType::Falling || hit.Type == DamageType::Potion || stats.Health() <= 0) return;
    _player.Propel(hit.Direction.Normalised(), KnockBackForce(damage));

    const float now = Engine::Clock::Now();
    // Hits that follow within a tenth of a second lift the player only once, though each still
    // pushes him sideways. Without a direction there is no lift.
    if (hit.Direction == Engine::Vector3::Zero || now - _lastUpPropelTime <= MinUpPropelInterval) return;
    _lastUpPropelTime = now;
    _player.Propel(Engine::Vector3::Up, UpPropelForce);
}

}  // namespace Vantor::Cubora
