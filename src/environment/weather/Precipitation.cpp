/*
 * Sets a particle emitter up from the given look and keeps it high over a point ahead of the
 * player. Init must come first, since it finds the particle system that the other steps use.
 */
#include "environment/weather/Precipitation.h"

#include "common/Vector3Extension.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Precipitation);

namespace {
// Blocks
constexpr Engine::Vector3 EmitterSize{78, 78, 0};
constexpr float EmitterHeight = 130, EmitterLead = 16;
constexpr float CoveredChunks = 25;
constexpr int MaxDrops = 3500;
constexpr float SecondsToFirstDrops = 2;
}  // namespace

void Precipitation::Init(const PrecipitationData& data) {
    _particle = GetObject().GetComponentInChildren<Engine::ParticleSystem>(true);
    _particle->shapeScale = EmitterSize;
    // The base rate counts for one chunk: 20 makes 500, which over a lifetime of 6.5 comes to 3250
    // drops, under MaxDrops.
    _particle->rate = data.BseEmissionRate * CoveredChunks;
    _particle->startSpeed = data.StartSpeed;
    _particle->startLifetime = data.Lifetime;
    _particle->maxParticles = MaxDrops;
    _particle->startSize = data.Size;
    _particle->startColor = data.Color;
}

void Precipitation::Show() {
    UpdatePosition();
    GetObject().SetActive(true);
    _particle->Play();
    // Snow takes long from the top of the world to the player.
    const float fall = EmitterHeight - IServiceLocator::Current().LocalPlayer()->TrPosition().y;
    // A player at height 70 is 60 below: at speed 20 the drops need 3 seconds, so 1 is skipped and
    // 2 are left to wait.
    _particle->Skip(fall / _particle->startSpeed.max - SecondsToFirstDrops);
}

void Precipitation::Hide() {
    _particle->Stop();
    GetObject().SetActive(false);
}

void Precipitation::UpdatePosition() {
    const IPlayerController& player = *IServiceLocator::Current().LocalPlayer();
    const Engine::Vector3 forward = player.TrForward();
    // With the vertical part left out, a look tilted up or down doesn't shorten the lead.
    const Engine::Vector3 ahead =
        player.TrPosition() + Engine::Vector3(forward.x, 0, forward.z).Normalised() * EmitterLead;
    GetTransform().SetPosition(RoundToV3({ahead.x, EmitterHeight, ahead.z}));
}

}  // namespace Vantor::Cubora
