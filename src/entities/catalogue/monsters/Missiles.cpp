/*
 * Shoots a missile at a target, deals the shooter's damage when it hits, and then reports the shot
 * through ProjectileHelper.
 */
#include "entities/catalogue/monsters/Missiles.h"

#include "entities/ai/CreatureBrains.h"
#include "environment/ISoundManager.h"
#include "frame/records/Constants.h"
#include "items/projectiles/BaseProjectile.h"
#include "items/projectiles/ProjectileHelper.h"

namespace Vantor::Cubora {

void LobMissile(CreatureBrains& shooter, const std::shared_ptr<BaseProjectile>& missile, const LivingCreature& target,
                DamageType damageType) {
    shooter.Body().PlaySound(SoundEntityType::BowShoot);
    // Added before the shot so that no hit is missed. The damage is fixed now, the missile is held
    // by a plain pointer because a shared one inside its own event would keep it alive, and the
    // shooter is held as Pooled since it may be gone by then.
    missile->OnFlyFinish.Add([flying = missile.get(), who = Pooled(&shooter.Body()), damage = shooter.AttackDamage(),
                              damageType](bool, Entity* hit, Vector3i) {
        if (hit) hit->ProduceImpact(float(damage), flying->LastDirection, flying, damageType, who.Get());
    });

    const Engine::Vector3 start = missile->ItemPosition();
    const ShotOptions shot = ShotOptions{.canDrop = true}.From(shooter.Body());
    // Without an arc it flies straight at a point one above the target's position.
    if (!missile->ShootEntity(Constants::ARROW_PROJECTILE_SPEED, start, target.Position(), shot)) {
        const Engine::Vector3 way = target.Position() + Engine::Vector3::Up - start;
        missile->Shoot(Constants::ARROW_PROJECTILE_SPEED, Engine::Quat::LookRotation(way).EulerAngles(),
                       way.Normalised(), shot);
    }
    ProjectileHelper::TellFriends(*shooter.Container, *missile, start);
}

}  // namespace Vantor::Cubora
