/*
 * Answers each setting with a constant and ignores what is written, so a test meets the same
 * settings whatever the tested code does to them. The class adds no fields, so an instance needs
 * no preparation and tests can't influence one another through it. Code that sets a value and
 * reads it back gets the constant, not what it wrote.
 */
#pragma once
#include "frame/settings/IGameSettings.h"

namespace Vantor::Cubora {

// The settings of a slow device, which never change.
class FixedSettings : public IGameSettings {
public:
    float SoundVolume() const override { return 1; }
    // Drops the value without an error, as the other setters do: after SetSoundVolume(0) the
    // volume is still 1.
    void SetSoundVolume(float value) override {}
    float MusicVolume() const override { return 0.5f; }
    void SetMusicVolume(float value) override {}
    int CamType() const override { return 0; }
    void SetCamType(int value) override {}
    // The getter gives 60, while the setter's parameter speaks of a tenth of the angle. As the
    // setter stores nothing, no conversion is needed between them.
    float FieldOfView() const override { return 60; }
    void SetFieldOfView(float tenthOfTheAngle) override {}
    float Sensivity() const override { return 0.5f; }
    void SetSensivity(float value) override {}
    float ControlsSize() const override { return 75; }
    void SetControlsSize(float value) override {}
    bool UseJoystick() const override { return false; }
    void SetUseJoystick(bool value) override {}
    bool InversionY() const override { return false; }
    void SetInversionY(bool value) override {}
    bool LeftHand() const override { return false; }
    void SetLeftHand(bool value) override {}
    bool AutoJump() const override { return true; }
    void SetAutoJump(bool value) override {}
    bool ShowHands() const override { return true; }
    void SetShowHands(bool value) override {}
    bool Bobbing() const override { return true; }
    void SetBobbing(bool value) override {}
    bool BlockDestructionIndicator() const override { return true; }
    void SetBlockDestructionIndicator(bool value) override {}
    bool CinematographicCameraMode() const override { return false; }
    void SetCinematographicCameraMode(bool value) override {}
    // This and AlwaysNight are both false, so neither setting holds the time of day.
    bool AlwaysDay() const override { return false; }
    void SetAlwaysDay(bool value) override {}
    bool AlwaysNight() const override { return false; }
    void SetAlwaysNight(bool value) override {}
    LevelDifficulty Difficulty() const override { return LevelDifficulty::Easy; }
    void SetDifficulty(LevelDifficulty value) override {}
    bool ItemDurability() const override { return true; }
    void SetItemDurability(bool value) override {}
    bool ChatStatus() const override { return true; }
    void SetChatStatus(bool value) override {}
    int Gender() const override { return 1; }
    void SetGender(int value) override {}
    // The same skin for whatever gender is asked.
    int GetSavedSkinId(int gender) const override { return 0; }
    void SetSavedSkinId(int gender, int id) override {}
    DevicePerformance Performance() const override { return DevicePerformance::Low; }
    void SetPerformance(DevicePerformance value) override {}
    // Equal to MinRenderDistance, so there is no room below it. Change the two together, or the
    // distance may fall under its own minimum.
    int RenderDistance() const override { return 9; }
    void SetRenderDistance(int value) override {}
    int MinRenderDistance() const override { return 9; }
    void SetMinRenderDistance(int value) override {}
    int MaxWorldSize() const override { return 11; }
    void SetMaxWorldSize(int value) override {}
    float Brightness() const override { return 1; }
    void SetBrightness(float value) override {}
    bool FPSIndicator() const override { return false; }
    void SetFPSIndicator(bool value) override {}
    bool FPS60Enabled() const override { return false; }
    void SetFPS60Enabled(bool value) override {}
    int SpawnAnimalOnGen() const override { return 10; }
    void SetSpawnAnimalOnGen(int value) override {}
    int SpawnAnimalOnGenNether() const override { return 10; }
    void SetSpawnAnimalOnGenNether(int value) override {}
    // Together with MaxBlueprintSizeXZ this allows 16 * 16 * 16 = 4096 cells.
    int MaxBlueprintSizeY() const override { return 16; }
    void SetMaxBlueprintSizeY(int value) override {}
    int MaxBlueprintSizeXZ() const override { return 16; }
    void SetMaxBlueprintSizeXZ(int value) override {}
    // Nothing can have changed, so there is nothing to restore.
    void Reset() override {}
};

}  // namespace Vantor::Cubora
