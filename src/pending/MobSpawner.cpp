/*
 * Builds a spawner that passes its position to BaseTileEntity but drops the entity id; ReplaceMob
 * ignores its id in the same way.
 */
#include "tileentities/MobSpawner.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

MobSpawner::MobSpawner(IServiceLocator&, Vector3i position, EntityId) : BaseTileEntity(position) {
    Pending("MobSpawner::MobSpawner");
}
void MobSpawner::ReplaceMob(EntityId, bool) {
    Pending("MobSpawner::ReplaceMob");
}

}  // namespace Vantor::Cubora
