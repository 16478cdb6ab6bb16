/*
 * Deals a fighter's blow and gives the kinds built on it helpers for the parts of their model and
 * for spawning in the dark. FindPart returns null for a missing part and LightPart accepts null,
 * so the two can be chained without a test between them. IsDark needs no creature, just a chunk
 * and a cell in it.
 */
#include "entities/catalogue/monsters/Fighter.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "entities/views/EntityGo.h"
#include "environment/DayNightTimeManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

void Fighter::Attack(LivingCreature& target) {
    CreatureBrains::Attack(target);
    // The direction points from the fighter to its target and keeps its full length.
    target.ProduceImpact(float(AttackDamage()), target.Position() - Position(), nullptr, _blow, &Body());
}

float Fighter::AnimationSeconds() const {
    return Animator() ? Animator()->State().length : 0;
}

Engine::Ref<Engine::Renderer> Fighter::FindPart(std::string_view name) const {
    if (!View()) return nullptr;
    for (const auto& part : View()->EntityRenderers)
        if (part && part->GetObject().Name() == name) return part;
    return nullptr;
}

void Fighter::LightPart(const Engine::Ref<Engine::Renderer>& part, const ModelLight& light) {
    if (!part) return;
    for (const auto& material : part->OwnMaterials())
        if (material) material->SetColor(light.Tint);
}

bool Fighter::IsDark(const Cubora::Chunk& chunk, Vector3i localPos) {
    const LightData light = chunk.GetLightData(localPos);
    // Sky light counts by the time of day: a level of 15 at a factor of 0.2 weighs as 3, while
    // block light counts in full.
    const float sky = chunk.Container().DayNightTime()->SkyLightLevelNormalized() * light.SkyLight();
    return std::max<float>(light.BlockLight(), sky) <= Constants::HostileMobsMaxLightLevelToSpawn;
}

}  // namespace Vantor::Cubora
