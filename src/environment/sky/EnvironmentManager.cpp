/*
 * Builds the sky's parts from templates and keeps them in step with the clock and with what
 * surrounds the camera. Ticks and the clock's events are passed on to the parts. Each late update
 * compares the eye's surroundings with three stored flags, and a change refreshes fog, sun, moon,
 * clouds and sky. The parts read those flags back through this class, so the flags have to be set
 * before the parts are told. Init builds everything, and the game's injection and ejection start
 * and end the updates.
 */
#include "environment/sky/EnvironmentManager.h"

#include "common/Vector3Extension.h"
#include "engine/graphics/Graphics.h"
#include "entities/effects/IEffectManager.h"
#include "environment/sky/CelestialBodies.h"
#include "environment/sky/CloudController.h"
#include "environment/sky/SkyController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/DimensionType.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EnvironmentManager);

namespace {

// Above this cell no chunk is looked up, and the camera counts as out of water, lava and the
// Nether. IsEyeIn also reads the cell above the eye, so its reads go up to 126.
constexpr int HighestCameraCell = 125;
// Of a liquid's height: above it the eye counts as out.
constexpr float SubmergedPart = 0.94f;

bool IsEyeIn(ItemId liquid, const Chunk& chunk, Engine::Vector3 eye) {
    const Vector3i cell = RoundToV3i(eye) - chunk.WorldPos().Pos;
    const BlockData block = chunk.GetBlock(cell);
    if (block.ItemId() != liquid) return false;
    // With more of the liquid on top the cell counts as full. Otherwise the surface decides; a
    // block is centred on its cell, so its floor is half a block lower. For a cell at 63 and a
    // height of 0.9 the limit is 62.5 + 0.846 = 63.346, and an eye at or above it is out.
    return chunk.GetBlockId(cell + Vector3i::Up) == liquid ||
           eye.y < static_cast<float>(cell.y) - 0.5f + block.Height() * SubmergedPart;
}

}  // namespace

void EnvironmentManager::Fields(Engine::FieldList& fields) {
    fields("sunTemplate", _sunTemplate)("moonTemplate", _moonTemplate)("skyTemplate", _skyTemplate);
    fields("cloudsTemplate", _cloudsTemplate)("inWaterColor", _inWaterColor);
}

void EnvironmentManager::Init(ClientPlayerController* player) {
    _player = player;
    auto make = [&](const auto& partTemplate) {
        auto part = Engine::Instantiate(partTemplate, &GetTransform());
        part->Init(player, this);
        return part;
    };
    _sun = make(_sunTemplate);
    _moon = make(_moonTemplate);
    _sky = make(_skyTemplate);
    _clouds = make(_cloudsTemplate);

    IServiceLocator& locator = IServiceLocator::Current();
    // The fog has to come after the sky: UpdateSize already asks GetColor for the colour, and that
    // reads _sky. For the same reason the Init of a part can't use FogController() yet.
    _fogController = std::make_unique<Cubora::FogController>(*this);
    _fogController->UpdateSize(locator.GameSettings()->RenderDistance());
    _fogController->EnableFog();
    locator.GameSettings()->OnRenderDistanceChange.Add(this, [this](int, int now) { _fogController->UpdateSize(now); });
    locator.InjectedGame().Subscribe(this, &EnvironmentManager::OnInjectedGame);
    locator.EjectedGame().Subscribe(this, &EnvironmentManager::OnEjectedGame);
}

void EnvironmentManager::OnInjectedGame() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.EngineEvents()->OnTick().Subscribe(this, &EnvironmentManager::OnTick);
    locator.EngineEvents()->OnLateUpdate().Add(this, &EnvironmentManager::CheckColoring);
    DayNightTimeManager& clock = *locator.DayNightTime();
    clock.DayHasStarted.Add(this, &EnvironmentManager::OnDayHasStarted);
    clock.NightHasStarted.Add(this, &EnvironmentManager::OnNightHasStarted);
    clock.DawnInProgress.Add(this, &EnvironmentManager::OnDawnInProgress);
    clock.DuskInProgress.Add(this, &EnvironmentManager::OnDuskInProgress);
}

void EnvironmentManager::OnEjectedGame() {
    DropSubscriptions();
    _sun->DropSubscriptions();
    _moon->DropSubscriptions();
    _sky->DropSubscriptions();
    _clouds->DropSubscriptions();
    // The fog settings belong to the engine's graphics and would outlast this game.
    Engine::Graphics::Fog() = {};
}

void EnvironmentManager::OnTick(int64_t) {
    // The time of day comes from the clock; the tick's own argument isn't used.
    const int64_t now = IServiceLocator::Current().DayNightTime()->Now();
    _sky->Processed(now);
    _sun->Processed(now);
    _moon->Processed(now);
    _clouds->Processed(now);
}

// --- What the camera is in

void EnvironmentManager::CheckColoring() {
    const Engine::Transform* camera = _player->CameraTr();
    if (!camera) return;
    const Engine::Vector3 eye = camera->Position();
    const Vector3i cell = RoundToV3i(eye);
    // Without a chunk, be it too high or not there, all three flags turn false. Without a camera
    // the method has returned before and they keep their values.
    const Chunk* chunk = cell.y <= HighestCameraCell ? IServiceLocator::Current().World()->GetChunk(cell) : nullptr;

    const bool inWater = chunk && IsEyeIn(ItemId::Flowing_Water, *chunk, eye);
    const bool inLava = chunk && IsEyeIn(ItemId::Flowing_Lava, *chunk, eye);
    const bool inNether = chunk && chunk->WorldPos().Dimension == static_cast<int16_t>(DimensionType::Nether);
    if (inWater == _isInWater && inLava == _isInLava && inNether == _isInNether) return;

    _isInWater = inWater;
    _isInLava = inLava;
    // Stores the flag and tells in one step whether it changed. The calls below read IsInNether,
    // so they need the new value, and they run before ShowSurroundings so that it shows the
    // colours they set.
    if (std::exchange(_isInNether, inNether) != inNether) {
        _sky->OnDimentionChanged();
        _clouds->OnDimentionChanged();
    }
    ShowSurroundings();
}

void EnvironmentManager::ShowSurroundings() {
    _fogController->UpdateFog();
    _sun->UpdateLiquidState();
    _moon->UpdateLiquidState();
    _clouds->UpdateRenderer();
    _sky->UpdateSkyColor();
}

Engine::Color EnvironmentManager::GetColor() const {
    // The order is the priority: lava in the Nether shows the colour of lava. SkyColor has its own
    // test for the Nether, made on the player's data instead of the camera's chunk.
    if (_isInWater) return _inWaterColor;
    if (_isInLava) return InLavaColor;
    return _isInNether ? InNetherColor : _sky->SkyColor();
}

float EnvironmentManager::UnderwaterVisionDistance() const {
    // Without a player or effects the sight gains nothing, and the fog keeps its plain width under
    // water.
    const IEffectManager* effects = _player ? _player->PlayerMob().Effects() : nullptr;
    return effects ? effects->UnderwaterVisionDistance() + effects->UnderwaterVisibilityBoost() : 0;
}

// --- The clock

void EnvironmentManager::OnDuskInProgress(float progress) {
    // Clouds and sky take the progress as it is, while the sun turns it round: a dusk at 0.25 is a
    // dawn at 0.75 to it. The moon takes no part.
    _clouds->OnDuskInProgress(progress);
    _sky->OnDuskInProgress(progress);
    _sun->OnDuskInProgress(progress);
}

void EnvironmentManager::OnDawnInProgress(float progress) {
    _clouds->OnDownInProgress(progress);
    _sky->OnDownInProgress(progress);
    _sun->OnDownInProgress(progress);
}

void EnvironmentManager::OnNightHasStarted() {
    // Sets the end state in full, so the look doesn't depend on the last progress having reached
    // 1.
    _clouds->OnNightHasStarted();
    _sky->OnNightHasStarted();
    _sun->OnNightHasStarted();
}

void EnvironmentManager::OnDayHasStarted() {
    _clouds->OnDayHasStarted();
    _sky->OnDayHasStarted();
    _sun->OnDayHasStarted();
}

// By day or night the full state is set again, clouds included. In dusk or dawn neither branch
// runs: sky and fog get their colour back here, and the clouds are left to the next progress
// events.
void EnvironmentManager::CancelSleep(DayNightInterval interval) {
    if (interval == DayNightInterval::Day) OnDayHasStarted();
    if (interval == DayNightInterval::Night) OnNightHasStarted();
    _sky->UpdateSkyColor();
}

}  // namespace Vantor::Cubora
