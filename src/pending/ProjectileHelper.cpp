/*
 * Takes a shot request, calls Pending with the method name and reads neither argument.
 */
#include "items/projectiles/ProjectileHelper.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void ProjectileHelper::ShootProjectile(IServiceLocator&, const Shot&) {
    Pending("ProjectileHelper::ShootProjectile");
}

}  // namespace Vantor::Cubora
