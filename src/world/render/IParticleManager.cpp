/*
 * Picks type, offset and duration for effects at furnaces, enchantment tables, torches and
 * creatures, and hands them to the virtual ShowParticles.
 */
#include "world/render/IParticleManager.h"

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "tileentities/Torch.h"

namespace Vantor::Cubora {

// Weak devices do without effects that stand around all the time.
static bool IsWeakDevice() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // Without a locator or settings the device doesn't count as weak, and the effects are shown.
    const IGameSettings* settings = locator ? locator->GameSettings() : nullptr;
    return settings && settings->GetPerformance() <= DevicePerformance::Low;
}

void IParticleManager::ShowBurningFurnace(Vector3i worldPos, Direction faceDirection) {
    if (IsWeakDevice()) return;
    // The duration of 0 means no end; the offset is half a block towards the furnace's face.
    ShowParticles(Utils::ToV3(worldPos), ParticleType::BurningFurnace, 0, Utils::ToV3(faceDirection) * 0.5f);
}

void IParticleManager::ShowEnchantmentTableEffect(Vector3i worldPos) {
    if (!IsWeakDevice()) ShowParticles(Utils::ToV3(worldPos), ParticleType::EnchantmentTable, 0, Vector3::Up);
}

void IParticleManager::ShowTorchEffect(Vector3i worldPos, const Torch& torch) {
    const ItemId id = torch.Block.ItemId();
    // An inactive torch loses its effect here, so callers needn't tell the states apart. Of the
    // other ids, all but Torch get TorchElectrium.
    if (id == ItemId::Redstone_Torch_inactive) return RemoveTorchEffect(worldPos);
    const ParticleType type = id == ItemId::Torch ? ParticleType::Torch : ParticleType::TorchElectrium;
    ShowParticles(Utils::ToV3(worldPos), type, 0, torch.Correction);
}

void IParticleManager::RemoveTorchEffect(Vector3i worldPos) {
    // Both types go, since the place alone doesn't tell which one was shown.
    RemoveParticleFromActive(worldPos, ParticleType::Torch);
    RemoveParticleFromActive(worldPos, ParticleType::TorchElectrium);
}

Particle* IParticleManager::ShowBubblesSplash(Entity& entity) {
    return ShowParticles(entity, ParticleType::BubblesSplash, "", 2);
}

}  // namespace Vantor::Cubora
