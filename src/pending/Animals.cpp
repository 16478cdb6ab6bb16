/*
 * Answers questions about fish, pigs and wolves with false, whatever the arguments, after passing
 * the method's name to Pending; the notice of an attacked owner changes nothing.
 */
#include "entities/catalogue/Animals.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Fish::CanSpawn(const Cubora::Chunk&, Vector3i) {
    Pending("Fish::CanSpawn");
    return {};
}

bool Pig::IsSaddled() const {
    Pending("Pig::IsSaddled");
    return {};
}

bool Wolf::IsOwner(const IPlayerController&) const {
    Pending("Wolf::IsOwner");
    return {};
}
void Wolf::OnOwnerWasAttacked(IPlayerController&, DamageType, float, LivingCreature&) {
    Pending("Wolf::OnOwnerWasAttacked");
}

}  // namespace Vantor::Cubora
