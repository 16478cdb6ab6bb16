/*
 * Holds the state by which sounds and music are started, found and ended. Three bundle tables load
 * independently, and each fills its own repository through an Init method. Playing by name loads
 * its table when needed, but PlayBiomeMusic and PlayRandomBackgroundMusic only read what is there,
 * so their tables must be loaded first. What plays is listed in _sources, and rain and music are
 * remembered by guid.
 */
#pragma once
#include <map>
#include <unordered_map>

#include "environment/sound/AudioSourceData.h"
#include "environment/sound/BundleTable.h"
#include "environment/sound/SoundEffects.h"
#include "environment/sound/SoundMapValue.h"
#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

class IGameSettings;

// Owns the tables of sounds and music, and all that plays. While a world is being built only the music plays.
class SoundManager final : public SoundEffects, public Engine::Subscriber {
public:
    explicit SoundManager(IServiceLocator* container);
    ~SoundManager() override;

    // The time of the last clock advance, so it stays the same between two advances.
    float Time() const override { return _mixer.Time; }

    bool IsLoaded() const { return _sounds.IsLoaded(); }
    // Main thread.
    void LoadSounds(std::function<void()> resume) { _sounds.Load(std::move(resume)); }
    SoundHandler PlayAudioClip(Engine::Ref<Engine::AudioClip> clip, const SoundPlay& play) override;
    SoundHandler PlayAudioClip(const SoundMapValue& sound, const SoundPlay& play) override;
    SoundHandler PlayAudioClip(const std::string& soundType, const SoundPlay& play) override;
    void StopPlayingAudioClip(const Guid& guid, bool waitForEnd) override;
    // Null unless it is among those that play. Main thread.
    AudioSourceData* TryGetAudioSourceData(const Guid& guid) const;

    void PlayRaining() override;
    void StopRaining() override;

    bool BiomeMusicIsLoaded() const override { return _biomeMusic.IsLoaded(); }
    void LoadBiomeMusic(std::function<void()> resume) override { _biomeMusic.Load(std::move(resume)); }
    void PlayBiomeMusic(BiomeId biomeId) override;
    bool BackgroundMusicIsLoaded() const override { return _backgroundMusic.IsLoaded(); }
    void LoadBackgroundMusic(std::function<void()> resume) override { _backgroundMusic.Load(std::move(resume)); }
    SoundHandler PlayRandomBackgroundMusic(std::function<bool(const std::string&)> predicate) override;
    void CleareBackgroundMusic() override;
    void MuteBackgroundMusic(bool mute) override;

private:
    using Clip = Engine::Ref<Engine::AudioClip>;

    // Life
    void OnInjectedMenu();
    void OnInjectedGame();
    void OnEjectedGame();
    void Dispose();
    void DisposeSources();
    Engine::Routine RunMenuClock();
    void StopMenuClock();
    void OnUpdate();
    void AdvanceClock(float time);
    void UnMute();
    // The values passed are not needed, as ApplyVolumes reads both volumes from the settings.
    void OnVolumeChanged(float old, float current) { ApplyVolumes(); }
    void FollowSettings();
    void ApplyVolumes();
    // Tables
    void InitSounds(const Engine::SceneObject& map);
    void InitBiomeMusic(const Engine::SceneObject& map);
    void InitBackgroundMusic(const Engine::SceneObject& map);
    // The pointer leads into _repository and holds until Dispose clears it.
    const SoundMapValue* FindSound(const std::string& soundType) override;
    // Playing
    bool WouldBeHeard(const SoundPlay& play) const;
    // Null when nothing starts. The handler's steps run just before the start.
    AudioSourceData* PlayAudioClipInternal(const Clip& clip, const SoundPlay& play, const SoundHandler& handler = {});
    void OnSourceStateChanged(AudioSourceData& source, AudioSourceStateType oldState);
    Engine::Routine SmoothMusicTransitionOverlap(Clip newClip);

    SoundMixer _mixer;
    // Kept only to compare addresses and so notice a replaced object.
    const IGameSettings* _followedSettings = nullptr;
    bool _isMuted = false;
    bool _isInWorld = false;
    Task _menuClock;
    // Borrowed from the pool; a source is listed from its start until it reports Stopped.
    std::vector<AudioSourceData*> _sources;

    BundleTable _sounds, _biomeMusic, _backgroundMusic;
    std::unordered_map<std::string, SoundMapValue> _repository;
    std::map<BiomeId, BundledClip> _biomeMusicRepository;
    std::vector<BundledClip> _backgroundMusicRepository;

    // What is wanted, not what plays: it can be true while the table loads or after a start that
    // failed.
    bool _isRaining = false;
    // These can outlive their sources, so they go through TryGetAudioSourceData.
    Guid _rainId, _curBiomeMusicId, _currentBackgroundMusicId;
    // Set when a fade ends and kept on leaving a world; it stops the same tune from starting over.
    Clip _curBiomeMusicClip;
    // Runs one fade at a time; PlayBiomeMusic refuses others meanwhile.
    TaskContainer<Clip> _biomeMusicTransitionTask;
};

}  // namespace Vantor::Cubora
