/*
 * Gives three prowlers their own rules on top of Prowler: whom they attack, what hurts them more,
 * and what they throw. The damage hooks scale the value and hand it on, so the base class still
 * does the rest. CursedFrank ties its chases of players to a Temper, while PumpkinJack shows a
 * pumpkin in its hand from AttackBegin until Attack replaces it with a missile.
 */
#include "entities/catalogue/monsters/Spooks.h"

#include "engine/core/Transform.h"
#include "engine/graphics/Renderer.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/monsters/Missiles.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/ItemSet.h"
#include "items/projectiles/BaseProjectile.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {

constexpr float FireLavaDamageMultiplier = 2, DamageFromIronMultiplier = 1.5f;

// Never stays in the world as an item.
class PumpkinProjectile : public BaseProjectile {
public:
    using BaseProjectile::BaseProjectile;

protected:
    Engine::Vector3 MeshRotation() const override { return {-90, 0, 90}; }
    Engine::Vector3 MeshScale() const override { return Engine::Vector3::One; }
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override {
        BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
        // Comes after the base call, which still needs the projectile to deal with what it hit.
        Dispose();
    }
};

}  // namespace

// --- CursedFrank

void CursedFrank::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _temper.Begin();
    // Has to follow Begin, which fills in the data that IsAngry reads. A creature stored angry
    // takes up its chase of the local player again.
    if (IsAngry() && !IsCreativeWorld()) PlayChaseAndAttackAction(Container->LocalPlayer()->PlayerMob(), true);
    Prowler::Init(chunk, entityData, loaded);
}

bool CursedFrank::Lurk() {
    // A stare only sets the anger and the enemy here; the false says that no action was started.
    _temper.CheckPlayersLookAtHead();
    return false;
}

bool CursedFrank::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    // Lava damage of 3 goes on to the base class as 6.
    if (damageType == DamageType::Fire || damageType == DamageType::Lava) damage *= FireLavaDamageMultiplier;
    return Prowler::ProduceImpact(damage, dir, item, damageType, who);
}

void CursedFrank::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    // Set before the base call, so that a chase of a player begun in there passes the test in
    // PlayChaseAndAttackAction. The attacker's kind doesn't matter. During a chase the temper
    // stays as it is.
    if (!IsChasing()) _temper.SetIsAngry(true);
    Prowler::OnHit(damage, damageType, dir, attacker);
}

bool CursedFrank::IsPeaceful() const {
    return Container->GameSettings()->Difficulty() == LevelDifficulty::Peaceful;
}

bool CursedFrank::WillAttack(const LivingCreature& who) const {
    // Endermen are attacked on every difficulty; a player must be a known enemy, which a stare
    // makes him, and the world not peaceful.
    return who.Id() == EntityId::Enderman || (who.Id() == EntityId::Player && Body().IsEnemy(&who) && !IsPeaceful());
}

void CursedFrank::PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) {
    // The gate for chases of players: without anger the request is dropped. Other targets pass
    // straight through.
    if (target.Id() != EntityId::Player || IsAngry()) Prowler::PlayChaseAndAttackAction(target, checkVisibility);
}

// --- Ghost

bool Ghost::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    const IPlayerController* player = PlayerOf(who);
    const bool isArmed =
        Helper::GetToolType(player) != ToolType::None || Helper::GetWeaponType(player) != WeaponType::None;
    // Both tests count: the player must hold a tool or weapon, and it must be of iron. A blow of 4
    // then becomes 6, while a plain iron item changes nothing.
    if (isArmed && Helper::GetMaterialType(player) == ItemMaterial::Iron) damage *= DamageFromIronMultiplier;
    return Prowler::ProduceImpact(damage, dir, item, damageType, who);
}

bool Ghost::WillAttack(const LivingCreature& who) const {
    // Night matters only for players who aren't enemies; an enemy of any kind is attacked by day
    // too.
    return (who.Id() == EntityId::Player && Container->DayNightTime()->IsNight()) || Body().IsEnemy(&who);
}

// --- PumpkinJack

void PumpkinJack::InitView() {
    _pumpkinProjectile = FindPart("Pumpkin");
    // Stays hidden until AttackBegin shows it.
    ShowPumpkin(false);
    Prowler::InitView();
}

void PumpkinJack::SetLight(const ModelLight& light) {
    if (View()) LightPart(_pumpkinProjectile, light);
}

// By its object: the view switches all its renderers as it comes into sight.
void PumpkinJack::ShowPumpkin(bool shown) {
    if (_pumpkinProjectile) _pumpkinProjectile->GetObject().SetActive(shown);
}

bool PumpkinJack::WillAttack(const LivingCreature& who) const {
    return Prowler::WillAttack(who) || SpawnManagerExtentions::IsTrader(who.Id()) || who.Id() == EntityId::IronGolem;
}

void PumpkinJack::AttackBegin(LivingCreature& target) {
    ShowPumpkin(true);
    Prowler::AttackBegin(target);
}

void PumpkinJack::Attack(LivingCreature& target) {
    // Goes straight to CreatureBrains, past Prowler, because the harm is done by the missile
    // below.
    CreatureBrains::Attack(target);
    ShowPumpkin(false);
    // The missile starts where the held pumpkin is drawn, or one unit above the creature's
    // position if the model has no such part.
    const Vector3 hand = _pumpkinProjectile ? _pumpkinProjectile->Bounds().centre : Position() + Vector3::Up;
    const auto pumpkin = ItemSet::GetItemClone(ItemId::PumpkinProjectile, 0);
    LobMissile(*this, std::make_shared<PumpkinProjectile>(*Container, hand, *pumpkin, 0), target,
               DamageType::PumpkinJack);
}

}  // namespace Vantor::Cubora
