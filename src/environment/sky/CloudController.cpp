/*
 * Keeps a drifting grid of flat cloud pieces around the player and tints them by the hour and the
 * rain. Each tick sets the wind and adds to one offset shared by the whole layer; movement of the
 * player between ticks leads to the same UpdateClouds pass, which returns pieces out of reach to a
 * pool, gives new cells their chance and places what is left. A piece stands at its cell plus the
 * offset. The colour lives in one copy of the material, which the clock, the rain and falling
 * asleep change in turn. Init comes first; the pieces are made once the game is injected.
 */
#include "environment/sky/CloudController.h"

#include "common/ResourceManager.h"
#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Sprite.h"
#include "environment/WeatherController.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/weather/WeatherViewController.h"
#include "frame/RandomManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "world/blocks/BlockHelper.h"
#include "world/render/ItemMeshBuilder.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CloudController);

namespace {

constexpr int CloudShapes = 16, PooledClouds = 120;
constexpr Engine::Vector3 CloudPixel{2, 2, 1};
// Blocks
constexpr int CloudCell = 16, CloudsBeyondBorder = 160;
constexpr float CloudHeight = 127;
constexpr float CloudChance = 0.125f;
// Of the way to the new colour, for each tick that the rain's start or end has lasted.
constexpr float RainTurnPerTick = 0.01f;
// Used for both corners of an area, it makes an area of one far-off cell that holds no cloud.
constexpr Vector2i NoCloudCell{INT32_MAX, INT32_MAX};

// At sunrise, noon, sunset and midnight.
constexpr CloudController::Wind Winds[] = {
    {1.0f, Engine::Vector3::Right},
    {0.5f, Engine::Vector3::Forward},
    {1.0f, Engine::Vector3::Left},
    {0.1f, Engine::Vector3::Back},
};

// New clouds come in where the wind comes from.
void OpenUpwindEdge(float wind, int32_t& min, int32_t& max) {
    // Moving the edge of the seeded area inwards makes its outermost row of cells unseeded again,
    // so the next round draws for them anew. The wind's share along the axis is the chance: at 0.5
    // the edge opens in about half of the rounds, at 0 it stays shut.
    if (wind > 0 && RandomManager::NextFloat() < wind) min += CloudCell;
    if (wind < 0 && RandomManager::NextFloat() < -wind) max -= CloudCell;
}

}  // namespace

// Blends the winds of the two nearest quarters of the day, with the last quarter leading back to
// the first. Halfway from sunrise to noon the speed is 0.75 and the direction is half of each, so
// the drift also slows because the vector is shorter.
CloudController::Wind CloudController::WindAt(int64_t tickOfDay) {
    constexpr int64_t Count = std::ssize(Winds), Span = Constants::DAY_DURATION / Count;
    const Wind &from = Winds[tickOfDay / Span % Count], &to = Winds[(tickOfDay / Span + 1) % Count];
    const float part = static_cast<float>(tickOfDay % Span) / Span;
    return {Engine::Lerp(from.Speed, to.Speed, part), Lerp(from.Direction, to.Direction, part)};
}

void CloudController::Fields(Engine::FieldList& fields) {
    fields("cloudMaterial", _cloudMaterial)("speedMultiplier", _speedMultiplier)("cloudsDensity", _cloudsDensity);
    fields("thickness", _thickness);
}

void CloudController::Init(const ClientPlayerController* player, const EnvironmentManager* environment) {
    _player = player;
    _environment = environment;
    // Colour changes must reach these clouds alone, not the material that the template shares.
    _cloudMaterial = _cloudMaterial->Copy();
    _cloudMaterial->SetColor(DayColor);
    if (WeatherViewController* weather = player->WeatherView()) {
        weather->OnStartRain.Add(this, &CloudController::StartRainSky);
        weather->OnFinishRain.Add(this, &CloudController::EndRainSky);
    }
    IServiceLocator::Current().InjectedGame().Subscribe(this, &CloudController::OnInjectedGame);
}

void CloudController::OnInjectedGame() {
    IServiceLocator& locator = IServiceLocator::Current();
    // The meshes must be there before the first CreateCloud, which picks one by index. A missing
    // sprite still takes its place as null, so that every index below CloudShapes stays valid.
    for (int shape = 0; shape < CloudShapes; shape++) {
        const auto sprite = locator.ResourceManager()->GetCloudSprite(shape);
        _cloudMeshes.push_back(sprite ? locator.ItemMeshBuilder()->GetSpriteMesh(sprite, CloudPixel, true).Mesh
                                      : nullptr);
    }
    for (int i = 0; i < PooledClouds; i++) _pool.push_back(CreateCloud());
    _playerPos = _player->TrPosition();
    locator.EngineEvents()->OnUpdate().Add(this, &CloudController::OnUpdated);
}

Engine::Ref<Engine::MeshRenderer> CloudController::CreateCloud() {
    Engine::SceneObject& object = *Engine::SceneObject::Create("cloud", &GetTransform());
    object.SetRenderLayer(Engine::Layer::Cloud);
    // Lays the upright sprite flat. Its local z axis then points along the vertical, which is why
    // the thickness is the z scale.
    object.GetTransform().SetLocalEulerAngles({90, 0, 0});
    object.GetTransform().SetLocalScale({1, 1, _thickness});
    auto renderer = object.AddComponent<Engine::MeshRenderer>();
    renderer->SetMesh(_cloudMeshes[static_cast<size_t>(RandomManager::Next(CloudShapes))]);
    renderer->SetMaterial(_cloudMaterial);
    renderer->SetSortingLayer(Engine::SortingLayer::Sky);
    renderer->SetEnabled(false);
    return renderer;
}

// --- Places

void CloudController::OnUpdated() {
    // Out of sight of the sky the stored position stays old, so the first frame back under it sees
    // a difference and places the clouds again.
    if (!_environment->SeesSky() || _player->TrPosition() == _playerPos) return;
    _playerPos = _player->TrPosition();
    UpdateClouds();
}

void CloudController::Processed(int64_t tickOfDay) {
    if (!_environment->SeesSky()) return;
    _wind = WindAt(tickOfDay);
    _offset += _wind.Direction * (_wind.Speed * _speedMultiplier * IEngineEvents::TickInterval);
    CorrectCloudOffset(_offset.x, {CloudCell, 0});
    CorrectCloudOffset(_offset.z, {0, CloudCell});
    UpdateClouds();
}

void CloudController::CorrectCloudOffset(float& offset, Cell step) {
    const int cells = offset >= CloudCell ? 1 : offset < 0 ? -1 : 0;
    if (cells == 0) return;
    offset -= static_cast<float>(cells * CloudCell);
    for (CloudInfo& cloud : _clouds) cloud.Place += step * cells;
}

void CloudController::UpdateClouds() {
    // Below height 0 no cloud is added or removed, but those already out keep drifting.
    if (_playerPos.y >= 0) {
        const Cell centre = BlockHelper::WorldToChunkPosition(RoundToV3i(_playerPos));
        const Cell radius = Cell::One * (_player->BorderSize() + CloudsBeyondBorder);
        const Area reach{centre - radius, centre + radius};
        RemoveCloudsOutside(reach);
        AddMissingClouds(reach);
    }
    for (const CloudInfo& cloud : _clouds) {
        const Engine::Vector3 corner(static_cast<float>(cloud.Place.x), CloudHeight, static_cast<float>(cloud.Place.z));
        cloud.Renderer->GetTransform().SetPosition(corner + _offset);
    }
}

void CloudController::RemoveCloudsOutside(const Area& reach) {
    // The predicate also hands the renderer back, hidden, before its entry is erased; the pool
    // keeps the piece for AddCloud.
    std::erase_if(_clouds, [&](const CloudInfo& cloud) {
        if (reach.Contains(cloud.Place)) return false;
        cloud.Renderer->SetEnabled(false);
        _pool.push_back(cloud.Renderer);
        return true;
    });
}

void CloudController::AddMissingClouds(const Area& reach) {
    // The limit is the square of the density times the cells across. A reach 401 blocks wide at
    // density 0.25 gives 6.27, squared 39.3: with 39 clouds a round goes ahead, with 40 it
    // doesn't. The count is checked before the round and not during it, so a round may end above
    // the limit. A skipped round leaves the seeded area as it was, and its cells get their chance
    // later.
    const float across = _cloudsDensity * static_cast<float>(reach.Max.x - reach.Min.x + 1) / CloudCell;
    if (static_cast<float>(_clouds.size()) > across * across) return;
    for (Cell cell = reach.Min; cell.x <= reach.Max.x; cell.x += CloudCell) {
        for (cell.z = reach.Min.z; cell.z <= reach.Max.z; cell.z += CloudCell) {
            if (_seeded.Contains(cell) || RandomManager::NextFloat() >= CloudChance) continue;
            // A cloud that drifted here may already hold the cell, and two in one place would
            // overlap.
            if (std::ranges::find(_clouds, cell, &CloudInfo::Place) == _clouds.end()) AddCloud(cell);
        }
    }
    _seeded = reach;
    OpenUpwindEdge(_wind.Direction.x, _seeded.Min.x, _seeded.Max.x);
    OpenUpwindEdge(_wind.Direction.z, _seeded.Min.z, _seeded.Max.z);
}

void CloudController::AddCloud(Cell cell) {
    // The pool is a reserve, not a limit: when it runs dry another piece is made, and that one
    // joins the pool when it is removed.
    if (_pool.empty()) _pool.push_back(CreateCloud());
    _clouds.push_back({cell, _pool.back()});
    _pool.pop_back();
    _clouds.back().Renderer->SetEnabled(_environment->SeesSky());
}

void CloudController::UpdateRenderer() {
    for (const CloudInfo& cloud : _clouds) cloud.Renderer->SetEnabled(_environment->SeesSky());
}

void CloudController::OnDimentionChanged() {
    // With this area nothing counts as seeded and no cloud counts as inside, so the next line
    // clears the whole layer and the new dimension is seeded from scratch.
    _seeded = {NoCloudCell, NoCloudCell};
    RemoveCloudsOutside(_seeded);
    _playerPos = _player->TrPosition();
    if (!_environment->IsInNether()) UpdateClouds();
}

// --- Colour

bool CloudController::Rains() {
    return IServiceLocator::Current().WeatherController()->WeatherType() == WeatherType::Rain;
}

void CloudController::StartRainSky(int ticks) {
    const bool isNight = IServiceLocator::Current().DayNightTime()->IsNight();
    // The blend starts from the colour that the last call left, so repeated calls add up: 50 ticks
    // go half of what remains, not half of the whole way.
    TurnTowards({.IsNight = isNight, .IsRainy = true}, static_cast<float>(ticks) * RainTurnPerTick);
}

void CloudController::EndRainSky(int ticks) {
    const bool isNight = IServiceLocator::Current().DayNightTime()->IsNight();
    TurnTowards({.IsNight = isNight, .IsRainy = false}, static_cast<float>(ticks) * RainTurnPerTick);
}

// Blends from the material's present colour to one of four targets. A part of 1 lands on the
// target whatever came before, which is how the start of day or night also undoes the dimming of
// FallAsleep.
void CloudController::TurnTowards(Mood mood, float part) {
    const Engine::Color fair = mood.IsNight ? NightColor : DayColor;
    const Engine::Color rainy = mood.IsNight ? NightColor - RainColor : Engine::Color::Grey;
    _cloudMaterial->SetColor(Lerp(Color(), mood.IsRainy ? rainy : fair, part));
}

void CloudController::FallAsleep() {
    _cloudMaterial->SetColor(SkyColors::Dimmed(Color(), Engine::Clock::Delta()));
}

}  // namespace Vantor::Cubora
