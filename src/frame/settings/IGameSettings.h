#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "player/avatar/SkinId.h"
#include "shared/types/DevicePerformance.h"
#include "shared/types/LevelDifficulty.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The limits that depend on the performance class.
enum class SettingsType {
    SpawnAnimalOnGenChance = 0,
    SpawnAnimalOnGenChanceNether = 1,
    MaxBlueprintSizeY = 2,
    MaxBlueprintSizeXZ = 3,
};

// The player's settings. A setter brings the value into its range, keeps it across runs and raises the event. Any
// thread reads; the main thread writes.
class IGameSettings {
public:
    virtual ~IGameSettings() = default;

    // --- Sound, 0 to 1
    virtual float SoundVolume() const = 0;
    virtual void SetSoundVolume(float value) = 0;
    virtual float MusicVolume() const = 0;
    virtual void SetMusicVolume(float value) = 0;

    // --- Camera and controls
    virtual int CamType() const = 0;  // 0 to 2
    virtual void SetCamType(int value) = 0;
    virtual float FieldOfView() const = 0;  // degrees
    virtual void SetFieldOfView(float tenthOfTheAngle) = 0;
    virtual float Sensivity() const = 0;  // 0.1 to 1
    virtual void SetSensivity(float value) = 0;
    virtual float ControlsSize() const = 0;  // 50 to 100
    virtual void SetControlsSize(float value) = 0;
    virtual bool UseJoystick() const = 0;
    virtual void SetUseJoystick(bool value) = 0;
    virtual bool InversionY() const = 0;
    virtual void SetInversionY(bool value) = 0;
    virtual bool LeftHand() const = 0;
    virtual void SetLeftHand(bool value) = 0;
    virtual bool AutoJump() const = 0;
    virtual void SetAutoJump(bool value) = 0;
    virtual bool ShowHands() const = 0;
    virtual void SetShowHands(bool value) = 0;
    virtual bool Bobbing() const = 0;
    virtual void SetBobbing(bool value) = 0;
    virtual bool BlockDestructionIndicator() const = 0;
    virtual void SetBlockDestructionIndicator(bool value) = 0;
    virtual bool CinematographicCameraMode() const = 0;  // not kept
    virtual void SetCinematographicCameraMode(bool value) = 0;

    // --- The game
    // In a world that of its record; a hosted world's clients follow the host.
    virtual bool AlwaysDay() const = 0;
    virtual void SetAlwaysDay(bool value) = 0;
    virtual bool AlwaysNight() const = 0;  // not kept
    virtual void SetAlwaysNight(bool value) = 0;
    virtual LevelDifficulty Difficulty() const = 0;
    virtual void SetDifficulty(LevelDifficulty value) = 0;
    virtual bool ItemDurability() const = 0;
    virtual void SetItemDurability(bool value) = 0;
    virtual bool ChatStatus() const = 0;
    virtual void SetChatStatus(bool value) = 0;

    // --- The player's body: 0 female, else male
    virtual int Gender() const = 0;
    virtual void SetGender(int value) = 0;
    virtual int GetSavedSkinId(int gender) const = 0;
    int GetSavedSkinIdForCurGender() const { return GetSavedSkinId(Gender()); }
    virtual void SetSavedSkinId(int gender, int id) = 0;
    void SetSavedSkinId(SkinId skin) { SetSavedSkinId(skin.Gender(), skin.Id()); }  // spare

    // --- Performance
    // The class in use, by which the game scales its load.
    virtual DevicePerformance Performance() const = 0;
    virtual void SetPerformance(DevicePerformance value) = 0;
    DevicePerformance GetPerformance() const { return Performance(); }
    // The edge of the loaded part of the world in chunks: odd, so that the player's is in the middle.
    virtual int RenderDistance() const = 0;
    virtual void SetRenderDistance(int value) = 0;
    int EnteredRenderDistance() const { return RenderDistance(); }  // spare
    virtual int MinRenderDistance() const = 0;
    virtual void SetMinRenderDistance(int value) = 0;
    virtual int MaxWorldSize() const = 0;
    virtual void SetMaxWorldSize(int value) = 0;
    virtual float Brightness() const = 0;  // of the night, 0 to 1; fixed below Medium
    virtual void SetBrightness(float value) = 0;
    virtual bool FPSIndicator() const = 0;
    virtual void SetFPSIndicator(bool value) = 0;
    virtual bool FPS60Enabled() const = 0;         // each start begins at 30 frames a second
    virtual void SetFPS60Enabled(bool value) = 0;  // for tests

    // Limits that depend on the performance class. Of so many new chunks one gets animals.
    virtual int SpawnAnimalOnGen() const = 0;
    virtual void SetSpawnAnimalOnGen(int value) = 0;
    virtual int SpawnAnimalOnGenNether() const = 0;
    virtual void SetSpawnAnimalOnGenNether(int value) = 0;
    virtual int MaxBlueprintSizeY() const = 0;
    virtual void SetMaxBlueprintSizeY(int value) = 0;
    virtual int MaxBlueprintSizeXZ() const = 0;
    virtual void SetMaxBlueprintSizeXZ(int value) = 0;

    // Forgets what was chosen; the locator then makes new settings.
    virtual void Reset() = 0;

    Engine::Event<> SettingsReset;
    Engine::Event<SettingsType, int> SettingsChanged;  // the game's own settings never raise it
    Engine::Event<float, float> OnSoundVolumeChange;   // old, new
    Engine::Event<float, float> OnMusicVolumeChange;
    Engine::Event<int> OnCamTypeChange;
    Engine::Event<float> OnFieldOfViewChange;
    Engine::Event<float> OnSensivityChange;
    Engine::Event<float> OnControlsSizeChange;
    Engine::Event<bool> OnUseJoystickChange;
    Engine::Event<bool> OnInversionYChange;
    Engine::Event<bool> OnLeftHandChange;
    Engine::Event<bool> OnAutoJumpChange;
    Engine::Event<bool> OnShowHandsChange;
    Engine::Event<bool> OnBobbingChanged;
    Engine::Event<bool> OnBlockDestructionIndicatorChanged;
    Engine::Event<bool> OnCinematographicCameraModeChange;
    Engine::Event<bool> OnAlwaysDayChange;
    Engine::Event<bool> OnAlwaysNightChange;
    Engine::Event<LevelDifficulty> OnDifficultyChanged;
    Engine::Event<bool> OnItemDurabilityChange;
    Engine::Event<> OnChatStatusChange;
    Engine::Event<int> OnGenderChange;
    Engine::Event<int, int> OnRenderDistanceChange;  // old, new
    Engine::Event<float> OnBrightnessChange;
    Engine::Event<bool> OnFPSIndicatorChange;
    // Enabled, and the greatest frame rate. A new subscriber is told the present state at once.
    template <class T, class Base>
    void SubscribeFPS60EnabledChange(T* object, void (Base::*function)(bool, int)) {
        _onFPS60EnabledChange.Remove(object, function);
        _onFPS60EnabledChange.Add(object, function);
        (static_cast<Base*>(object)->*function)(FPS60Enabled(), MaxFPS);
    }
    template <class T, class Base>
    void UnsubscribeFPS60EnabledChange(T* object, void (Base::*function)(bool, int)) {
        _onFPS60EnabledChange.Remove(object, function);
    }

protected:
    static constexpr int MaxFPS = 60;
    Engine::Event<bool, int> _onFPS60EnabledChange;
};

}  // namespace Vantor::Cubora
