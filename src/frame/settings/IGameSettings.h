#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "shared/types/DevicePerformance.h"
#include "shared/types/LevelDifficulty.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The player's settings. A setter brings the value into its range, keeps it across runs and raises the event. Any
// thread reads; the main thread writes. The defaults here hold for who has no settings of their own.
class IGameSettings {
public:
    virtual ~IGameSettings() = default;

    // --- Sound, 0 to 1
    virtual float SoundVolume() const { return 1; }
    virtual void SetSoundVolume(float value) {}
    virtual float MusicVolume() const { return 0.5f; }
    virtual void SetMusicVolume(float value) {}

    // --- Camera and controls
    virtual int CamType() const { return 0; }  // 0 to 2
    virtual void SetCamType(int value) {}
    virtual float FieldOfView() const { return 60; }  // degrees
    virtual void SetFieldOfView(float tenthOfTheAngle) {}
    virtual float Sensivity() const { return 0.5f; }  // 0.1 to 1
    virtual void SetSensivity(float value) {}
    virtual float ControlsSize() const { return 75; }  // 50 to 100
    virtual void SetControlsSize(float value) {}
    virtual bool UseJoystick() const { return false; }
    virtual void SetUseJoystick(bool value) {}
    virtual bool InversionY() const { return false; }
    virtual void SetInversionY(bool value) {}
    virtual bool LeftHand() const { return false; }
    virtual void SetLeftHand(bool value) {}
    virtual bool AutoJump() const { return true; }
    virtual void SetAutoJump(bool value) {}
    virtual bool ShowHands() const { return true; }
    virtual void SetShowHands(bool value) {}
    virtual bool Bobbing() const { return true; }
    virtual void SetBobbing(bool value) {}
    virtual bool BlockDestructionIndicator() const { return true; }
    virtual void SetBlockDestructionIndicator(bool value) {}
    virtual bool CinematographicCameraMode() const { return false; }  // not kept
    virtual void SetCinematographicCameraMode(bool value) {}

    // --- The game
    // In a world that of its record; a hosted world's clients follow the host.
    virtual bool AlwaysDay() const { return false; }
    virtual void SetAlwaysDay(bool value) {}
    virtual bool AlwaysNight() const { return false; }  // not kept
    virtual void SetAlwaysNight(bool value) {}
    virtual LevelDifficulty Difficulty() const { return LevelDifficulty::Easy; }
    virtual void SetDifficulty(LevelDifficulty value) {}
    virtual bool ItemDurability() const { return true; }
    virtual void SetItemDurability(bool value) {}
    virtual bool ChatStatus() const { return true; }
    virtual void SetChatStatus(bool value) {}

    // --- The player's body: 0 female, else male
    virtual int Gender() const { return 1; }
    virtual void SetGender(int value) {}
    virtual int GetSavedSkinId(int gender) const { return 0; }
    int GetSavedSkinIdForCurGender() const { return GetSavedSkinId(Gender()); }
    virtual void SetSavedSkinId(int gender, int id) {}

    // --- Performance
    // The class in use, by which the game scales its load.
    virtual DevicePerformance Performance() const { return DevicePerformance::Low; }
    virtual void SetPerformance(DevicePerformance value) {}
    DevicePerformance GetPerformance() const { return Performance(); }
    // The edge of the loaded part of the world in chunks: odd, so that the player's is in the middle.
    virtual int RenderDistance() const { return 9; }
    virtual void SetRenderDistance(int value) {}
    virtual int MinRenderDistance() const { return 9; }
    virtual void SetMinRenderDistance(int value) {}
    virtual int MaxWorldSize() const { return 11; }
    virtual void SetMaxWorldSize(int value) {}
    virtual float Brightness() const { return 1; }  // of the night, 0 to 1; fixed below Medium
    virtual void SetBrightness(float value) {}
    virtual bool FPSIndicator() const { return false; }
    virtual void SetFPSIndicator(bool value) {}
    virtual bool FPS60Enabled() const { return false; }  // each start begins at 30 frames a second
    virtual void SetFPS60Enabled(bool value) {}

    // Limits that depend on the performance class. Of so many new chunks one gets animals.
    virtual int SpawnAnimalOnGen() const { return 10; }
    virtual void SetSpawnAnimalOnGen(int value) {}
    virtual int SpawnAnimalOnGenNether() const { return 10; }
    virtual void SetSpawnAnimalOnGenNether(int value) {}
    virtual int MaxBlueprintSizeY() const { return 16; }
    virtual void SetMaxBlueprintSizeY(int value) {}
    virtual int MaxBlueprintSizeXZ() const { return 16; }
    virtual void SetMaxBlueprintSizeXZ(int value) {}

    // Forgets what was chosen; the locator then makes new settings.
    virtual void Reset() {}

    Engine::Event<> SettingsReset;
    Engine::Event<float, float> OnSoundVolumeChange;  // old, new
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
