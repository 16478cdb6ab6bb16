#include "tileentities/MobSpawner.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

MobSpawner::MobSpawner(IServiceLocator&, Vector3i, EntityId) {
    Pending("MobSpawner::MobSpawner");
}
std::string MobSpawner::TileName() const {
    Pending("MobSpawner::TileName");
    return {};
}
Vector3i MobSpawner::WorldPos() const {
    Pending("MobSpawner::WorldPos");
    return {};
}
bool MobSpawner::Lock(IPlayerController*) {
    Pending("MobSpawner::Lock");
    return false;
}
void MobSpawner::ReplaceMob(EntityId, bool) {
    Pending("MobSpawner::ReplaceMob");
}

}  // namespace Vantor::Cubora
