/*
 * Creates enchantment tables and ties their particle effect to their registration: it starts when
 * a table is registered and is removed when it is unregistered.
 */
#include "tileentities/EnchantmentTableManager.h"

#include "frame/services/IServiceLocator.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

std::shared_ptr<EnchantmentTable> EnchantmentTableManager::Create(const NewEntity& wanted) {
    return std::make_shared<EnchantmentTable>(*Container, wanted.Place.Pos, wanted.Name);
}

void EnchantmentTableManager::OnRegistered(EnchantmentTable&, Vector3iD place) {
    Container->ParticleManager()->ShowEnchantmentTableEffect(place.Pos);
}

void EnchantmentTableManager::OnUnregistered(EnchantmentTable&, Vector3iD place) {
    // Uses the same position that the effect was shown with.
    Container->ParticleManager()->RemoveEnchantmentTableEffect(place.Pos);
}

}  // namespace Vantor::Cubora
