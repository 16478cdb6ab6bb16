/*
 * Plays smoke and a bang at a place and, once the sound has started, refuses further calls until
 * the longer of the two is over.
 */
#include "world/render/ExplosionEffects.h"

#include "engine/core/Routine.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ExplosionEffects);

void ExplosionEffects::Fields(Engine::FieldList& fields) {
    fields("smoke", _smoke)("audioSource", _audioSource);
}

void ExplosionEffects::PlayExplosionEffects(Engine::Vector3 explosionPosition, float explosionPower) {
    if (_isPlaying) return;
    GetTransform().SetPosition(explosionPosition);
    _smoke->Play();
    const IServiceLocator& locator = IServiceLocator::Current();
    const IGameSettings& settings = *locator.GameSettings();
    // Without sound the flag stays down, so the next call moves the effect and plays the smoke
    // again.
    if (settings.SoundVolume() <= 0) return;
    const auto clip = locator.SoundsManager()->GetClip(SoundEntityType::Explode);
    if (!clip) return;  // the sounds aren't loaded yet

    constexpr int FirstPersonCamera = 0;
    // A power of 4 gives a maximum distance of 60 in first person, 120 otherwise.
    const float reach = settings.CamType() == FirstPersonCamera ? 15 : 30;
    _audioSource->SetMaxDistance(explosionPower * reach);
    _audioSource->SetVolume(settings.SoundVolume());
    _audioSource->PlayOnce(clip);
    _isPlaying = true;
    StartRoutine(Wait(this, std::max(_smoke->duration, clip->Length())));
}

// Static with a Ref of its own, as the component may be destroyed during the wait; then self is
// empty and nothing is written.
Engine::Routine ExplosionEffects::Wait(Engine::Ref<ExplosionEffects> self, float seconds) {
    co_yield Engine::Seconds{seconds};
    if (self) self->_isPlaying = false;
}

}  // namespace Vantor::Cubora
