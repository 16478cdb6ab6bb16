/*
 * Gives a beacon beam's effect the look of its first beam, and keeps the list of beams so that
 * hiding this effect also hides the further ones. InitExtra has to run before the effect has
 * anything to pass on.
 */
#include "world/render/BeaconParticle.h"

#include "world/render/IParticleManager.h"
#include "world/render/ParticlesSettingsGo.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BeaconParticle);

// The size of the beam's particle for each block of its length.
constexpr float BeaconStartSizeModifier = 0.035f;

void BeaconParticle::InitExtra(BeaconExtraParams extraParams, IParticleManager& particleManager) {
    // Done before the list is moved away, and outside the lock, since it touches none of the
    // locked fields.
    if (!extraParams.BeamDatas.empty()) Shape(extraParams.BeamDatas.front());
    std::lock_guard lock(_lock);
    _particleManager = &particleManager;
    _extraParams = std::move(extraParams);
}

void BeaconParticle::Shape(const BeamData& beam) {
    const auto settings = GetObject().GetComponentInChildren<ParticlesSettingsGo>(true);
    if (!settings) return;
    for (const auto& system : settings->TargetSystems) {
        system->startColor = Engine::Color(beam.Color);
        // A beam of 10 blocks gets a size of 0.35.
        system->startSize = float(beam.Length) * BeaconStartSizeModifier;
    }
    for (const auto& system : settings->SecondarySystems) system->looping = beam.IsMain;
}

void BeaconParticle::Hide() {
    Particle::Hide();
    std::lock_guard lock(_lock);
    // Emptying the list makes a second Hide do nothing more. The manager is called under the lock,
    // so it must not come back into this effect.
    const std::vector<BeamData> beams = std::exchange(_extraParams.BeamDatas, {});
    // Starts at 1 because the first beam is this effect itself.
    for (size_t i = 1; i < beams.size(); i++) _particleManager->HideBeaconBeam(beams[i].StartPos.Pos);
}

}  // namespace Vantor::Cubora
