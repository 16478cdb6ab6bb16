/*
 * Moves the end of the fog towards the farthest loaded chunk ahead and writes the result to the
 * engine's global fog settings. The render distance sets _maxSize, the probe ahead raises _dist up
 * to it, and _size eases after _dist. Water and lava replace these distances for as long as the
 * camera is in them, without touching the three values.
 */
#include "environment/sky/FogController.h"

#include <cmath>

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Graphics.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sky/SkyColors.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int SmallestFoggedDistance = 7;  // a render distance
// Blocks
constexpr float ChunkSide = Chunk::SIZE_X;
constexpr float MaxFogWidth = 16, SightInLava = 2, FogSnapDistance = 0.1f;
constexpr float FogEaseRate = 5;  // parts of the way in a second
constexpr int MaxChunksAhead = 64;

// On a border the first chunk would be in doubt.
float OffChunkBorder(float coordinate) {
    // Leaves at least 0.75 to the border: 0.3 past it becomes 1.05 past it, and a point right on
    // it moves down by 0.75.
    constexpr float TooClose = 0.5f, Step = 0.75f;
    const float border = std::round(coordinate / ChunkSide) * ChunkSide;
    if (std::abs(border - coordinate) >= TooClose) return coordinate;
    return border < coordinate ? coordinate + Step : coordinate - Step;
}

}  // namespace

void FogController::UpdateSize(int renderDistance) {
    // Whole divisions: 12 gives 10 / 2 - 1 = 4 chunks and 7 gives 1. Without the lower bound 5
    // would give 0 chunks and no sight at all.
    const int sideSize = (std::max(renderDistance, SmallestFoggedDistance) - 2) / 2 - 1;
    _size = _maxSize = static_cast<float>(sideSize) * ChunkSide;
    UpdateFog();
}

void FogController::UpdateFogSize(Engine::Vector3 position, Engine::Quat rotation) {
    // The distance grows and never shrinks here, so turning towards unloaded land doesn't pull the
    // fog in; only the cap below can lower it.
    if (_dist < _maxSize) _dist = std::max(_dist, LoadedAhead(position, rotation));
    _dist = std::min(_dist, _maxSize);
    DistanceChanged.Raise(_dist);
    EaseSize();
}

float FogController::LoadedAhead(Engine::Vector3 position, Engine::Quat rotation) {
    const Engine::Ray ray({OffChunkBorder(position.x), 0, OffChunkBorder(position.z)},
                          rotation * Engine::Vector3::Forward);
    const Engine::Vector3 halfChunk(ChunkSide / 2, 0, ChunkSide / 2);
    IWorld& world = *IServiceLocator::Current().World();

    float farthest = 1;
    for (int step = 0; step < MaxChunksAhead; step++) {
        const Chunk* chunk = world.GetChunk(RoundToV3i(ray.Point(static_cast<float>(step) * ChunkSide)));
        // Stops at the first chunk that isn't ready, as land behind a gap mustn't be shown. If
        // that is the very first one, the result is 1.
        if (!IsStable(chunk) || !chunk->State().IsBiomeInited()) break;
        const Engine::Vector3 corner = Utils::ToV3(Vector3i::Zero + chunk->WorldPos().Pos);
        if (float entry = 0; Engine::Box(corner + halfChunk, halfChunk).Hit(ray, entry))
            farthest = std::max(farthest, entry + ChunkSide);
    }
    return farthest;
}

void FogController::EaseSize() {
    if (_size == _dist) return;
    const float part = FogEaseRate * IServiceLocator::Current().EngineEvents()->EngineDeltaTime();
    // At 0.02 seconds a frame the part is 0.1, so 60 moves to 62 on its way to 80. Blending alone
    // would keep creeping closer; the snap makes the values equal, and the check above then ends
    // the updates.
    _size = std::abs(_size - _dist) > FogSnapDistance ? Engine::Lerp(_size, _dist, part) : _dist;
    UpdateFog();
}

float FogController::Width() const {
    // A third of the distance up to 16: 30 gives 10, and from 48 on it stays 16.
    return std::min(_size / 3, MaxFogWidth);
}

void FogController::UpdateFog() {
    float start = _size - Width(), end = _size;
    if (_environment.IsInLava() || _environment.IsInWater()) {
        start = 0;
        end = _environment.IsInLava() ? SightInLava : Width() + _environment.UnderwaterVisionDistance();
    }
    Engine::FogSettings& fog = Engine::Graphics::Fog();
    // Both distances are written squared: an end at 96 with a width of 16 gives 6400 and 9216.
    fog.start = start * start;
    fog.end = end * end;
    ChangeFogColor();
}

void FogController::ChangeFogColor() {
    Engine::Graphics::Fog().color = _environment.GetColor();
}

void FogController::FallAsleep() {
    Engine::FogSettings& fog = Engine::Graphics::Fog();
    // Dims what the settings already hold, so the frames add up until ChangeFogColor writes the
    // full colour again.
    fog.color = SkyColors::Dimmed(fog.color, Engine::Clock::Delta());
}

void FogController::EnableFog() {
    Engine::Graphics::Fog().enabled = true;
}

void FogController::DisableFog() {
    Engine::Graphics::Fog().enabled = false;
}

}  // namespace Vantor::Cubora
