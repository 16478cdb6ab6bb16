/*
 * Holds the player's settings in atomic fields, filled from the stored preferences and clamped on
 * the way in. A typical setter clamps its value, updates the field, hands it to the preference and
 * raises an event. Day and difficulty depend on the game: inside a world its data or rules decide
 * which value counts, and a host passes changes on to its clients. The performance class sets the
 * render distance and its limits, which SetPerformance therefore works out again. Reset clears
 * stored choices but leaves the live fields alone.
 */
#include "frame/settings/GameSettings.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/DeviceAnalyzer.h"
#include "frame/settings/PrefsManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"

namespace Vantor::Cubora {

constexpr float MAX_NIGHT_LIGHT = 1;  // weak devices draw without night
constexpr float MIN_CONTROLS_SIZE = 50;

static PrefsManager& Prefs() {
    return PrefsManager::I();
}

// Stored values may come from anywhere: they are brought into their range too.
static float Within(float value, float min, float max) {
    // NaN is tested first because it compares false with everything, so std::clamp would hand it
    // straight back. In the range 30 to 100, 120 becomes 100 and NaN becomes 30.
    return std::isnan(value) ? min : std::clamp(value, min, max);
}

static float FractionOf(float value) {
    return Within(value, 0, 1);
}
static float SensivityOf(float value) {
    return Within(value, 0.1f, 1);
}
static float ControlsSizeOf(float value) {
    return Within(value, MIN_CONTROLS_SIZE, 100);
}
static float FieldOfViewOf(float degrees) {
    return Within(degrees, 30, 100);
}
static int CamTypeOf(int value) {
    return std::clamp(value, 0, 2);
}
// Clamped before the cast, so that a stored 7 becomes 3 and not an enum value outside the range.
static LevelDifficulty DifficultyOf(int value) {
    return static_cast<LevelDifficulty>(std::clamp(value, 0, 3));
}
static DevicePerformance PerformanceOf(int value) {
    return static_cast<DevicePerformance>(std::clamp(value, -1, 2));
}

// Ranged values pass through the same helpers as in their setters, so the store can't bring in
// what a setter would refuse. The performance class is taken from the store only if one was kept;
// otherwise DeviceAnalyzer supplies it.
GameSettings::GameSettings(IServiceLocator* container)
    : _container(container),
      _soundVolume(FractionOf(Prefs().SoundVolume.Get())),
      _musicVolume(FractionOf(Prefs().MusicVolume.Get())),
      _fieldOfView(FieldOfViewOf(Prefs().FieldOfView.Get())),
      _sensivity(SensivityOf(Prefs().Sensitivity.Get())),
      _controlsSize(ControlsSizeOf(Prefs().ControlsSize.Get())),
      _camType(CamTypeOf(Prefs().CameraType.Get())),
      _gender(Prefs().Gender.Get()),
      _girlSkinId(Prefs().SkinElementGirl.Get()),
      _boySkinId(Prefs().SkinElementMan.Get()),
      _useJoystick(Prefs().UseJoystick.Get()),
      _inversionY(Prefs().InversionY.Get()),
      _leftHand(Prefs().LeftHand.Get()),
      _autoJump(Prefs().AutoJump.Get()),
      _showHands(Prefs().ShowHands.Get()),
      _bobbing(Prefs().Bobbing.Get()),
      _blockDestructionIndicator(Prefs().BlockDestructionIndicator.Get()),
      _itemDurability(Prefs().ItemDurability.Get()),
      _chatStatus(Prefs().ChatStatus.Get()),
      _fpsIndicator(Prefs().FpsIndicator.Get()),
      _alwaysDay(Prefs().AlwaysDay.Get()),
      _difficulty(DifficultyOf(Prefs().Difficulty.Get())),
      _performance(Prefs().Performance.HasKey() ? PerformanceOf(Prefs().Performance.Get())
                                                : DeviceAnalyzer::Instance().TotalPerformance()),
      _spawnAnimalOnGen(Prefs().SpawnAnimalChance.GetKey(), {10, 10, 10}),
      _spawnAnimalOnGenNether(Prefs().SpawnAnimalChanceNether.GetKey(), {10, 10, 10}),
      _maxBlueprintSizeY(Prefs().MaxBlueprintSizeY.GetKey(), {16, 24, 32}),
      _maxBlueprintSizeXZ(Prefs().MaxBlueprintSizeXZ.GetKey(), {16, 24, 32}) {
    // Needs _performance, so it runs after the fields are set. The virtual SetMaxWorldSize it
    // calls resolves to this class's version during construction.
    OnPerformanceChange();
    _container->ApplicationClosed().Subscribe(this, &GameSettings::OnApplicationClosed);
}

// From here on Data() returns null: day and difficulty come from this object's own fields, and
// nothing more is sent to clients.
void GameSettings::OnApplicationClosed() {
    _container = nullptr;
}

template <class T>
static void Keep(std::atomic<T>& field, T value, PrefComponent<T>& pref, Engine::Event<T>& changed) {
    // The field changes first, so that a subscriber who asks the getter finds the new value. The
    // event is raised even for an unchanged value.
    field = value;
    pref.Set(value);
    changed.Raise(value);
}

void GameSettings::SetSoundVolume(float value) {
    // The event reports both volumes, so exchange fetches the old one while storing the new. From
    // 0.5, a call with 1.5 raises (0.5, 1).
    float old = _soundVolume.exchange(FractionOf(value));
    OnSoundVolumeChange.Raise(old, _soundVolume);
    Prefs().SoundVolume.Set(_soundVolume);
}

void GameSettings::SetMusicVolume(float value) {
    float old = _musicVolume.exchange(FractionOf(value));
    OnMusicVolumeChange.Raise(old, _musicVolume);
    Prefs().MusicVolume.Set(_musicVolume);
}

void GameSettings::SetCamType(int value) {
    Keep(_camType, CamTypeOf(value), Prefs().CameraType, OnCamTypeChange);
}
void GameSettings::SetFieldOfView(float tenthOfTheAngle) {
    // Only the argument is a tenth; field, preference and event carry degrees. 7 becomes 70, while
    // 12 becomes 120 and is cut to 100.
    Keep(_fieldOfView, FieldOfViewOf(tenthOfTheAngle * 10), Prefs().FieldOfView, OnFieldOfViewChange);
}
void GameSettings::SetSensivity(float value) {
    Keep(_sensivity, SensivityOf(value), Prefs().Sensitivity, OnSensivityChange);
}
void GameSettings::SetControlsSize(float value) {
    Keep(_controlsSize, ControlsSizeOf(value), Prefs().ControlsSize, OnControlsSizeChange);
}
void GameSettings::SetUseJoystick(bool value) {
    Keep(_useJoystick, value, Prefs().UseJoystick, OnUseJoystickChange);
}
void GameSettings::SetInversionY(bool value) {
    Keep(_inversionY, value, Prefs().InversionY, OnInversionYChange);
}
void GameSettings::SetLeftHand(bool value) {
    Keep(_leftHand, value, Prefs().LeftHand, OnLeftHandChange);
}
void GameSettings::SetAutoJump(bool value) {
    Keep(_autoJump, value, Prefs().AutoJump, OnAutoJumpChange);
}
void GameSettings::SetShowHands(bool value) {
    Keep(_showHands, value, Prefs().ShowHands, OnShowHandsChange);
}
void GameSettings::SetBobbing(bool value) {
    Keep(_bobbing, value, Prefs().Bobbing, OnBobbingChanged);
}
void GameSettings::SetBlockDestructionIndicator(bool value) {
    Keep(_blockDestructionIndicator, value, Prefs().BlockDestructionIndicator, OnBlockDestructionIndicatorChanged);
}
void GameSettings::SetCinematographicCameraMode(bool value) {
    _cinematographicCameraMode = value;
    OnCinematographicCameraModeChange.Raise(value);
}
void GameSettings::SetItemDurability(bool value) {
    Keep(_itemDurability, value, Prefs().ItemDurability, OnItemDurabilityChange);
}
void GameSettings::SetGender(int value) {
    Keep(_gender, value, Prefs().Gender, OnGenderChange);
}
void GameSettings::SetFPSIndicator(bool value) {
    Keep(_fpsIndicator, value, Prefs().FpsIndicator, OnFPSIndicatorChange);
}

// Unlike the setters built on Keep, this one stops at an unchanged value. The event carries
// nothing, so the field must be set before subscribers are told.
void GameSettings::SetChatStatus(bool value) {
    if (_chatStatus == value) return;
    _chatStatus = value;
    Prefs().ChatStatus.Set(value);
    OnChatStatusChange.Raise();
}

void GameSettings::SetSavedSkinId(int gender, int id) {
    (gender ? _boySkinId : _girlSkinId) = id;
    (gender ? Prefs().SkinElementMan : Prefs().SkinElementGirl).Set(id);
}

GameData* GameSettings::Data() const {
    return _container ? _container->GameData() : nullptr;
}

// Does nothing without game data or on a machine that isn't the host, so setters may call it
// unconditionally. Data that isn't null also proves that _container is set.
void GameSettings::SendToClients() const {
    GameData* data = Data();
    if (!data || !Rules::IsHost(*data)) return;
    _container->Network()->Peer2PeerManager()->ServerRpc().SendUpdateGameSettings();
}

// Inside a world its record decides, outside it the field. Relies on the container having game
// data whenever it has a world.
bool GameSettings::AlwaysDay() const {
    return _container && _container->World() ? Data()->WorldData.AlwaysDay : _alwaysDay.load();
}

void GameSettings::SetAlwaysDay(bool value) {
    if (value == AlwaysDay()) return;
    // A choice made inside a world goes into that world's record and leaves the stored preference
    // as it was.
    if (_container && _container->World()) {
        Data()->WorldData.AlwaysDay = value;
    } else {
        Prefs().AlwaysDay.Set(value);
    }
    _alwaysDay = value;
    // Constant day and constant night exclude each other. Only a call with true reaches for the
    // other setter, and it passes false, so the two can't call each other endlessly.
    if (value) SetAlwaysNight(false);
    SendToClients();
    OnAlwaysDayChange.Raise(value);
}

void GameSettings::SetAlwaysNight(bool value) {
    if (value == _alwaysNight) return;
    // Ends a constant day first, so its event is raised before the one for the night.
    if (value) SetAlwaysDay(false);
    _alwaysNight = value;
    OnAlwaysNightChange.Raise(value);
}

LevelDifficulty GameSettings::Difficulty() const {
    const GameData* data = Data();
    return data && !Rules::SetsDifficulty(*data) ? _peer2PeerDifficulty : _difficulty;
}

void GameSettings::SetDifficulty(LevelDifficulty value) {
    value = DifficultyOf(static_cast<int>(value));
    const GameData* data = Data();
    // Where the rules deny this player the choice, the value is held apart and not stored, so the
    // player's own difficulty survives for other games.
    if (data && !Rules::SetsDifficulty(*data)) {
        _peer2PeerDifficulty = value;
    } else {
        _difficulty = value;
        Prefs().Difficulty.Set(static_cast<int>(value));
    }
    SendToClients();
    OnDifficultyChanged.Raise(value);
}

void GameSettings::SetPerformance(DevicePerformance value) {
    _performance = PerformanceOf(static_cast<int>(value));
    Prefs().Performance.Set(static_cast<int>(_performance.load()));
    OnPerformanceChange();
}

void GameSettings::OnPerformanceChange() {
    struct Distances {
        int usual, min, max;
    };
    using namespace Constants;
    constexpr Distances Low{RenderDefaultLowAndroid, RenderMinLowAndroid, RenderMaxLowAndroid};
    constexpr Distances Medium{RenderDefaultMediumAndroid, RenderMinMediumAndroid, RenderMaxMediumAndroid};
    constexpr Distances High{RenderDefaultHighAndroid, RenderMinHighAndroid, RenderMaxHighAndroid};
    DevicePerformance performance = _performance;
    // Whatever lies at or below Low, the -1 that PerformanceOf admits included, shares the Low
    // distances.
    const Distances& distances = performance <= DevicePerformance::Low      ? Low
                                 : performance == DevicePerformance::Medium ? Medium
                                                                            : High;
    _renderDistance = distances.usual;
    _minRenderDistance = distances.min;
    SetMaxWorldSize(distances.max);
    // A kept distance outlives a change of class but is fitted into the new range, and | 1 lifts
    // an even number to the next odd one. With a range of 5 to 15, a stored 20 gives 15 and a
    // stored 8 gives 9.
    if (Prefs().RenderDistance.HasKey()) {
        _renderDistance = std::clamp(Prefs().RenderDistance.Get(), distances.min, distances.max) | 1;
    }
}

int GameSettings::CalculateRenderDistance(int value) const {
    constexpr int Greatest = 99;
    // Greatest is odd, so | 1 can't lift the result above it. With a least distance of 5, 2 gives
    // 5, 10 gives 11 and 200 gives 99.
    return std::min(std::max(value, _minRenderDistance.load()), Greatest) | 1;
}

void GameSettings::SetRenderDistance(int value) {
    value = CalculateRenderDistance(value);
    int old = _renderDistance.exchange(value);
    if (old != value) OnRenderDistanceChange.Raise(old, value);
    // Stored even if unchanged, because the presence of the key makes OnPerformanceChange prefer
    // this distance to the usual one of the class.
    Prefs().RenderDistance.Set(value);
}

void GameSettings::SetMaxWorldSize(int value) {
    _maxWorldSize = value;
    Prefs().MaxWorldSize.Set(value);
}

float GameSettings::Brightness() const {
    return _performance < DevicePerformance::Medium ? MAX_NIGHT_LIGHT : FractionOf(Prefs().Brightness.Get());
}

void GameSettings::SetBrightness(float value) {
    // Below Medium the call is dropped, so an earlier choice stays stored and counts again once
    // the class rises.
    if (_performance < DevicePerformance::Medium) return;
    value = FractionOf(value);
    OnBrightnessChange.Raise(value);
    Prefs().Brightness.Set(value);
}

void GameSettings::SetFPS60Enabled(bool value) {
    _fps60Enabled = value;
    Prefs().FPS60.Set(value);
    Engine::Clock::SetTargetFrameRate(value ? 60 : 30);
    // MaxFPS is 60 with either value, so subscribers must go by the flag to know which rate is in
    // force.
    _onFPS60EnabledChange.Raise(value, MaxFPS);
}

// The fields keep their values until a new instance takes over. The preferences are grouped by
// value type because a braced list of pointers needs a single element type.
void GameSettings::Reset() {
    auto& prefs = Prefs();
    for (auto* pref : {&prefs.SoundVolume, &prefs.MusicVolume, &prefs.Sensitivity, &prefs.FieldOfView,
                       &prefs.ControlsSize, &prefs.Brightness}) {
        pref->Delete();
    }
    for (auto* pref :
         {&prefs.CameraType, &prefs.RenderDistance, &prefs.MaxWorldSize, &prefs.Gender, &prefs.Difficulty,
          &prefs.Performance, &prefs.PlayerMobController, &prefs.PlayerControllerDescription, &prefs.SpawnAnimalChance,
          &prefs.SpawnAnimalChanceNether, &prefs.MaxBlueprintSizeY, &prefs.MaxBlueprintSizeXZ}) {
        pref->Delete();
    }
    for (auto* pref :
         {&prefs.InversionY, &prefs.LeftHand, &prefs.AutoJump, &prefs.Bobbing, &prefs.BlockDestructionIndicator,
          &prefs.FpsIndicator, &prefs.AlwaysDay, &prefs.ItemDurability, &prefs.FPS60, &prefs.UseJoystick}) {
        pref->Delete();
    }
    for (auto* wrapper : {&_spawnAnimalOnGen, &_spawnAnimalOnGenNether, &_maxBlueprintSizeY, &_maxBlueprintSizeXZ}) {
        wrapper->Delete();
    }
    // Who locked the chat keeps it locked.
    if (prefs.ChatPassword.Get().empty()) prefs.ChatStatus.Delete();
    PrefStore::Save();
    // Comes before the event, since a GameSettings made in answer to it asks the analyzer for the
    // class when none is stored.
    DeviceAnalyzer::Instance().CalculatePerformance("Tests recalculated. Your device is defined as ");
    SettingsReset.Raise();
}

}  // namespace Vantor::Cubora
