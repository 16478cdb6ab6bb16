/*
 * Registers ParticleManager as a component and does nothing else.
 */
#include "world/render/ParticleManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ParticleManager);

}  // namespace Vantor::Cubora
