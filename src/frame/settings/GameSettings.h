/*
 * Keeps the settings in atomic fields, so that other threads can read them while the main thread
 * writes. Plain getters are inline, while setters that clamp, store or notify are in the source
 * file. The limits that depend on the performance class go through a PrefsWrapper, which is given
 * the present class at each call, so a change of class counts from the next read. The container
 * leads to the world, the game data and the network, and may be gone before this object is.
 */
#pragma once
#include <atomic>

#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsWrapper.h"

namespace Vantor::Cubora {

// Declared by name only, which is enough for the pointers used here.
class IServiceLocator;
struct GameData;

// One instance at a time; the locator makes a new one when the settings are reset.
class GameSettings : public IGameSettings, public Engine::Subscriber {
public:
    // The container must not be null, as the constructor subscribes to its closing signal at once.
    explicit GameSettings(IServiceLocator* container);

    float SoundVolume() const override { return _soundVolume; }
    void SetSoundVolume(float value) override;
    float MusicVolume() const override { return _musicVolume; }
    void SetMusicVolume(float value) override;

    int CamType() const override { return _camType; }
    void SetCamType(int value) override;
    float FieldOfView() const override { return _fieldOfView; }
    // Takes a tenth of what FieldOfView returns: pass 9 to read back 90.
    void SetFieldOfView(float tenthOfTheAngle) override;
    float Sensivity() const override { return _sensivity; }
    void SetSensivity(float value) override;
    float ControlsSize() const override { return _controlsSize; }
    void SetControlsSize(float value) override;
    bool UseJoystick() const override { return _useJoystick; }
    void SetUseJoystick(bool value) override;
    bool InversionY() const override { return _inversionY; }
    void SetInversionY(bool value) override;
    bool LeftHand() const override { return _leftHand; }
    void SetLeftHand(bool value) override;
    bool AutoJump() const override { return _autoJump; }
    void SetAutoJump(bool value) override;
    bool ShowHands() const override { return _showHands; }
    void SetShowHands(bool value) override;
    bool Bobbing() const override { return _bobbing; }
    void SetBobbing(bool value) override;
    bool BlockDestructionIndicator() const override { return _blockDestructionIndicator; }
    void SetBlockDestructionIndicator(bool value) override;
    bool CinematographicCameraMode() const override { return _cinematographicCameraMode; }
    void SetCinematographicCameraMode(bool value) override;

    bool AlwaysDay() const override;
    void SetAlwaysDay(bool value) override;
    bool AlwaysNight() const override { return _alwaysNight; }
    void SetAlwaysNight(bool value) override;
    LevelDifficulty Difficulty() const override;
    void SetDifficulty(LevelDifficulty value) override;
    bool ItemDurability() const override { return _itemDurability; }
    void SetItemDurability(bool value) override;
    bool ChatStatus() const override { return _chatStatus; }
    void SetChatStatus(bool value) override;

    int Gender() const override { return _gender; }
    void SetGender(int value) override;
    // Any gender but 0 picks the male skin, the same split as in SetSavedSkinId.
    int GetSavedSkinId(int gender) const override { return gender ? _boySkinId : _girlSkinId; }
    // An override hides the base's other overloads of its name, so the using line below brings
    // back the one that takes a SkinId.
    void SetSavedSkinId(int gender, int id) override;
    using IGameSettings::SetSavedSkinId;

    DevicePerformance Performance() const override { return _performance; }
    void SetPerformance(DevicePerformance value) override;
    // Derives the render distance and its range from the class in use.
    void OnPerformanceChange();
    int RenderDistance() const override { return _renderDistance; }
    void SetRenderDistance(int value) override;
    // What setting the value would make of it.
    int CalculateRenderDistance(int value) const;
    int MinRenderDistance() const override { return _minRenderDistance; }
    // Leaves the present distance alone and counts from the next SetRenderDistance.
    // OnPerformanceChange overwrites it with the limit of the class.
    void SetMinRenderDistance(int value) override { _minRenderDistance = value; }
    int MaxWorldSize() const override { return _maxWorldSize; }
    void SetMaxWorldSize(int value) override;
    float Brightness() const override;
    void SetBrightness(float value) override;
    bool FPSIndicator() const override { return _fpsIndicator; }
    void SetFPSIndicator(bool value) override;
    bool FPS60Enabled() const override { return _fps60Enabled; }
    void SetFPS60Enabled(bool value) override;

    int SpawnAnimalOnGen() const override { return _spawnAnimalOnGen.GetValue(_performance); }
    void SetSpawnAnimalOnGen(int value) override { _spawnAnimalOnGen.SetValue(_performance, value); }
    int SpawnAnimalOnGenNether() const override { return _spawnAnimalOnGenNether.GetValue(_performance); }
    void SetSpawnAnimalOnGenNether(int value) override { _spawnAnimalOnGenNether.SetValue(_performance, value); }
    int MaxBlueprintSizeY() const override { return _maxBlueprintSizeY.GetValue(_performance); }
    void SetMaxBlueprintSizeY(int value) override { _maxBlueprintSizeY.SetValue(_performance, value); }
    int MaxBlueprintSizeXZ() const override { return _maxBlueprintSizeXZ.GetValue(_performance); }
    void SetMaxBlueprintSizeXZ(int value) override { _maxBlueprintSizeXZ.SetValue(_performance, value); }

    void Reset() override;

private:
    GameData* Data() const;
    void SendToClients() const;
    void OnApplicationClosed();

    // Not deleted here. Null after the application has closed, so methods test it, directly or
    // through Data().
    IServiceLocator* _container;
    // Each atomic is consistent only by itself: two getters called in a row may see the settings
    // before and after a change.
    std::atomic<float> _soundVolume, _musicVolume, _fieldOfView, _sensivity, _controlsSize;
    std::atomic<int> _camType, _gender, _girlSkinId, _boySkinId;
    std::atomic<bool> _useJoystick, _inversionY, _leftHand, _autoJump, _showHands, _bobbing, _blockDestructionIndicator;
    std::atomic<bool> _itemDurability, _chatStatus, _fpsIndicator;
    // Both start off in each new instance, as the constructor reads no preference for them.
    std::atomic<bool> _cinematographicCameraMode{false}, _fps60Enabled{false};
    std::atomic<bool> _alwaysDay, _alwaysNight{false};
    // The first is the player's own and is stored. The second applies where the rules deny this
    // player the choice; it is Easy until another value is set.
    std::atomic<LevelDifficulty> _difficulty, _peer2PeerDifficulty{LevelDifficulty::Easy};
    std::atomic<DevicePerformance> _performance;
    // The zeros last only until the constructor's body calls OnPerformanceChange.
    std::atomic<int> _renderDistance{0}, _minRenderDistance{0}, _maxWorldSize{0};
    // These stay const although their values change: SetValue and Delete are const methods.
    const PrefsWrapper _spawnAnimalOnGen, _spawnAnimalOnGenNether, _maxBlueprintSizeY, _maxBlueprintSizeXZ;
};

}  // namespace Vantor::Cubora
