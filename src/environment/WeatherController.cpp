/*
 * Runs a world's weather as a schedule of windows: it is fair until a window's first tick, then
 * there is weather until its last, and then a new window is drawn. The built world leads to Init,
 * which takes up the stored record and subscribes to the ticks; OnTick drives all later changes,
 * and leaving the game ends in ResetWeather. A choice made in creative mode overrules the
 * schedule. Changes go out as events, and SetShownWeather brings back what a listener made of
 * them. The world's record is kept in step, so the weather can be taken up again.
 */
#include "environment/WeatherController.h"

#include "environment/weather/Climate.h"
#include "environment/weather/FireExtinguishController.h"
#include "frame/RandomManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

// Ticks
constexpr int MinFairWeather = 6000, MaxFairWeather = 32000;
constexpr int MinWeatherDuration = 2000, MaxWeatherDuration = 4000;
constexpr int LightningPeriod = 200;
// Blocks: what is higher above a cell doesn't shelter it.
constexpr int UPPER_COLLIDER_HEIGHT = 20;

// The cell is a copy, so the caller's doesn't move. It goes up before it looks, so the cell itself
// doesn't count: from height 64 it checks 65 to 84.
bool CheckRoof(VoxelPtr cell) {
    for (int i = 0; i < UPPER_COLLIDER_HEIGHT; i++) {
        cell.GoUp();
        if (BlockOf(cell.BlockData()).IsCollider()) return true;
    }
    return false;
}

// Keeps the four values that can stand as a state; a stored Lightning, for one, gives the
// fallback.
WeatherType LastingOr(WeatherType stored, WeatherType fallback) {
    using enum WeatherType;
    return stored == WaitForEvent || stored == Rain || stored == Snow || stored == Automatic ? stored : fallback;
}

bool IsLasting(WeatherType type) {
    return type == WeatherType::Rain || type == WeatherType::Snow;
}

// A window ends at most 32000 + 4000 ticks after it is drawn, so one that ends later can't come
// from this clock: at tick 1000 an end of 37000 passes and 37001 doesn't. The zeros of a fresh
// record fail too, as the end must be after the start. A window already past is accepted; the
// ticks deal with it.
bool HasPossibleWindow(const WeatherData& data, int64_t now) {
    const int64_t start = data.TimeWhenStartWeatherEvent, end = data.TimeWhenEndWeatherEvent;
    return start >= 0 && end > start && end - MaxFairWeather - MaxWeatherDuration <= now;
}

}  // namespace

WeatherController::WeatherController(IServiceLocator* container)
    : _container(container), _fireExtinguish(std::make_unique<FireExtinguishController>(container)) {
    // Without a locator nothing is subscribed, so the type stays WaitForEvent.
    if (!container) return;
    _isWeatherDisabledOnDevice = container->GameSettings()->GetPerformance() < DevicePerformance::High;
    _creativeMode = container->GameData()->WorldData.GameType == GameType::Creative;
    container->World()->WorldBuilded.Subscribe(this, &WeatherController::OnStartWorldBuilded);
    container->EjectedGame().Subscribe(this, &WeatherController::ResetWeather);
}

// Defined here because the header only declares FireExtinguishController, and the unique_ptr needs
// the whole type to delete it.
WeatherController::~WeatherController() = default;

WeatherData WeatherController::WeatherData() const {
    return {WeatherType(), _windowStart, _windowEnd, _creativeWeatherType};
}

// --- Life

void WeatherController::OnStartWorldBuilded() {
    // _inited keeps a repeated event from subscribing to the ticks twice.
    if (_inited || _isWeatherDisabledOnDevice || _isWeatherDisabled) return;
    Init(_container.load()->GameData()->WorldData.WeatherData);
}

void WeatherController::Init(const Orbweave::WeatherData& stored) {
    IServiceLocator& container = *_container;
    const WorldData& world = container.GameData()->WorldData;
    // In survival, a new world or a shared one, a stored choice is dropped and the schedule rules.
    const bool keepsChoice = world.GameType != GameType::Survival && !world.IsNew && !world.SharedInfo.IsShared();
    _creativeWeatherType =
        keepsChoice ? LastingOr(stored.CreativeWeatherType, WeatherType::Automatic) : WeatherType::Automatic;
    _weatherType = LastingOr(stored.WeatherType, WeatherType::WaitForEvent);
    _windowStart = stored.TimeWhenStartWeatherEvent;
    _windowEnd = stored.TimeWhenEndWeatherEvent;
    // RecalculateWeatherTime counts from this tick, so it has to be set first.
    _currentTick = container.EngineEvents()->Time();

    // `stored` refers to the very record that RecalculateWeatherTime overwrites, so everything is
    // read from it before that call.
    const bool hasWindow = HasPossibleWindow(stored, _currentTick);
    if (!hasWindow) RecalculateWeatherTime();
    // With a usable window the start event is raised even for WaitForEvent, so listeners must cope
    // with that value. A fresh record raises nothing and just gets its first window.
    if (hasWindow || WeatherType() != WeatherType::WaitForEvent) StartWeather(WeatherType());
    container.EngineEvents()->OnTick().Subscribe(this, &WeatherController::OnTick);
    _fireExtinguish->Init();
    _inited = true;
}

// The subscriptions go first, so no tick or built world starts it again. _container is cleared
// last, because EndWeather still writes the record through it; from then on the commands do
// nothing.
void WeatherController::ResetWeather() {
    DropSubscriptions();
    if (std::exchange(_inited, false)) EndWeather();
    _fireExtinguish->UnInit();
    _container = nullptr;
}

void WeatherController::TurnOffWeather() {
    // Set before the world is built, this alone keeps the weather from starting.
    _isWeatherDisabled = true;
    if (_inited) ResetWeather();
}

// --- The schedule

void WeatherController::OnTick(int64_t tick) {
    _currentTick = tick;
    const bool isFair = WeatherType() == WeatherType::WaitForEvent;
    if (!Rules::HasWeather(*_container.load()->GameData())) {
        if (!isFair) Rest();
        return;
    }
    if (isFair) return WaitForWindow();

    // Counted on the game's clock, not from the start of the weather: rain that starts at tick
    // 6150 has its first strike at 6200.
    if (tick % LightningPeriod == 0) StrikeSomewhere();
    if (tick < _windowEnd) return;
    // A held choice outlasts the window: only the times move on, and the type stays.
    _creativeWeatherType == WeatherType::Automatic ? EndWeather() : RecalculateWeatherTime();
}

void WeatherController::Rest() {
    // Must come before Resume: it writes WaitForEvent into the record, which would wipe out the
    // choice put back there.
    EndWeather();
    Resume();  // when friends no longer play along
}

// What was chosen stays in the record, and comes back.
void WeatherController::Resume() {
    if (IsLasting(_creativeWeatherType)) Record().WeatherType = _creativeWeatherType;
}

void WeatherController::WaitForWindow() {
    // The controller is fair but the record is not: that is the mark Resume leaves, and the
    // weather starts at once, whatever the window.
    if (IsLasting(Record().WeatherType)) return StartWeather(Record().WeatherType);
    // A held WaitForEvent stops here on every tick, so it stays fair until something else is
    // chosen.
    if (_creativeWeatherType != WeatherType::Automatic || _currentTick < _windowStart) return;
    // A night in bed may have passed over the whole window.
    _currentTick < _windowEnd ? StartWeather(WeatherType::Automatic) : RecalculateWeatherTime();
}

void WeatherController::StrikeSomewhere() {
    const std::vector<Chunk*> chunks = _container.load()->World()->GetAllChunks();
    // There would be no element to pick below.
    if (chunks.empty()) return;
    const Chunk& chunk = *chunks[static_cast<size_t>(RandomManager::Next(static_cast<int>(chunks.size())))];
    const int x = RandomManager::Next(Chunk::SIZE_X);
    const int z = RandomManager::Next(Chunk::SIZE_Z);
    // The column is local to the chunk, so the chunk's own position is added to get one in the
    // world.
    ShowLighting(LightningType::LinkToBlock, Vector3i(x, chunk.GetHeight(x, z), z) + chunk.WorldPos().Pos, false);
}

// At tick 10000, draws of 8000 and 3000 give a window from 18000 to 21000. It is stored at once,
// along with the current type.
void WeatherController::RecalculateWeatherTime() {
    _windowStart = _currentTick + RandomManager::Next(MinFairWeather, MaxFairWeather);
    _windowEnd = _windowStart + RandomManager::Next(MinWeatherDuration, MaxWeatherDuration);
    WriteRecord();
}

void WeatherController::StartWeather(Orbweave::WeatherType type) {
    // Set before the event, so a listener that asks for the type, or changes it through
    // SetShownWeather, works on the new one.
    _weatherType = type;
    OnWeatherStart.Raise(type);
}

void WeatherController::EndWeather() {
    // Has to precede RecalculateWeatherTime, which writes this type into the record.
    _weatherType = WeatherType::WaitForEvent;
    RecalculateWeatherTime();
    OnWeatherEnd.Raise(WeatherType::WaitForEvent);
}

// Needs a container that isn't null; callers see to that.
Orbweave::WeatherData& WeatherController::Record() const {
    return _container.load()->GameData()->WorldData.WeatherData;
}

// Replaces the whole record, the type included.
void WeatherController::WriteRecord() {
    Record() = WeatherData();
}

// --- Commands

void WeatherController::SetCreativeWeather(Orbweave::WeatherType type) {
    if (!_container || !_creativeMode || _isWeatherDisabledOnDevice || _isWeatherDisabled) return;
    if (!Rules::HasWeather(*_container.load()->GameData())) return;
    // A strike is never held as a state, so neither the type nor the schedule changes.
    if (type == WeatherType::Lightning) return ShowLighting(LightningType::LinkToPlayer, Vector3i::Zero, true);

    const Orbweave::WeatherType current = WeatherType();
    // Automatic means that a window has opened and nobody has yet said what falls. Any choice but
    // lightning then ends it and holds fair weather.
    if (current == WeatherType::Automatic) {
        DisableWether();
    } else if (current == type && current != WeatherType::WaitForEvent) {
        // Choosing rain while it rains hands the weather back to the schedule.
        _creativeWeatherType = WeatherType::Automatic;
        EndWeather();
    } else {
        _creativeWeatherType = type;
        StartWeather(type);
        // Comes after the start event, so it also stores what a listener may have made of the
        // type.
        WriteRecord();
    }
}

void WeatherController::DisableWether() {
    if (!_container) return;
    // WaitForEvent and not Automatic, or the next window would start the weather again.
    _creativeWeatherType = WeatherType::WaitForEvent;
    EndWeather();
}

void WeatherController::EnableWeather(bool enable) {
    if (!_container) return;
    // Type, window and record stay as they are, so IsBlockUnderRain goes on answering as before.
    enable ? OnWeatherStart.Raise(WeatherType::Automatic) : OnWeatherEnd.Raise(WeatherType::WaitForEvent);
}

void WeatherController::ShowLighting(LightningType type, Vector3i position, bool force) {
    if (_container) OnLightning.Raise(type, position, force);
}

void WeatherController::SetShownWeather(Orbweave::WeatherType type) {
    if (!_container) return;
    _weatherType = type;
    Record().WeatherType = type;
}

// --- Questions

bool WeatherController::Allows(Vector3i position, Orbweave::WeatherType type) const {
    // Read once into a local, as the main thread may clear the member while another thread is
    // asking.
    IServiceLocator* container = _container;
    const Chunk* chunk = container ? container->World()->GetChunk(position) : nullptr;
    if (!Climate::HasWeather(chunk)) return false;
    // In a flat world the kind doesn't matter: rain and snow are both allowed wherever the chunk
    // has weather.
    return container->GameData()->WorldData.WorldType == WorldType::Flat || Climate::WhatFalls(chunk) == type;
}

bool WeatherController::IsBlockUnderRain(Vector3i position) const {
    IServiceLocator* container = _container;
    const Orbweave::WeatherType type = WeatherType();
    // Automatic counts as rain here, and the climate check below decides.
    if (!container || (type != WeatherType::Rain && type != WeatherType::Automatic)) return false;
    return CanRain(position) && !CheckRoof(VoxelPtr(*container, position));
}

bool WeatherController::IsBlockUnderRain(const VoxelPtr& cell) const {
    // One read, so both halves of the test see the same type even if it changes meanwhile.
    const Orbweave::WeatherType type = WeatherType();
    const bool rains = type == WeatherType::Rain || (type == WeatherType::Automatic && CanRain(cell.WorldPos()));
    return rains && !CheckRoof(cell);
}

// --- Fires

void WeatherController::AddFireToProcess(const BlockDataPosition& position) {
    // After the reset, reports about fires are dropped.
    if (_container) _fireExtinguish->AddFireToProcess(position);
}

void WeatherController::RemoveFireToProcess(Vector3i position) {
    if (_container) _fireExtinguish->RemoveFireFromProcess(position);
}

void WeatherController::DeserializeFireToProcess(Vector3i position) {
    if (_container) _fireExtinguish->DeserializeFireToProcess(position);
}

}  // namespace Vantor::Cubora
