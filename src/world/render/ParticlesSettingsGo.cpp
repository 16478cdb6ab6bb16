/*
 * Binds an effect's particle systems to their field names; the main one may be left out, and
 * ParticleManager then searches for one.
 */
#include "world/render/ParticlesSettingsGo.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ParticlesSettingsGo);

void ParticlesSettingsGo::Fields(Engine::FieldList& fields) {
    fields.Optional("MainParticleSystem", MainParticleSystem);
    fields("TargetSystems", TargetSystems)("SecondarySystems", SecondarySystems);
}

}  // namespace Vantor::Cubora
