/*
 * Starts, tracks and ends the audio sources for effects, rain and music. Requests meet in
 * PlayAudioClipInternal, which takes a source from the pool, lists it in _sources and hooks it to
 * the clock; a source that reports Stopped is unlisted and put back. Work asked for on other
 * threads is queued for the main thread. Names and biomes are resolved through repositories that
 * the Init methods fill from the bundle tables. The clock is driven by a coroutine in the menu and
 * by engine updates in a world, and each advance also checks whether the settings object was
 * replaced.
 */
#include "environment/sound/SoundManager.h"

#include "engine/core/Engine.h"
#include "environment/sound/SoundPackMaps.h"
#include "frame/RandomManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IClientPlayerController.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float RainVolume = 0.25f;
constexpr float BiomeMusicVolume = 0.2f;
constexpr float CrossFadeSeconds = 3;
constexpr BiomeId MenuTune = BiomeId::plains;

// A handler without a source, for calls that cannot start one right away. Only the deferred play
// by name fills it later through Start; the one given to another thread stays without a source.
SoundHandler EmptySoundHandler() {
    return std::make_shared<AudioSourceDataHandler>();
}

// The pool keeps owning the record.
std::shared_ptr<AudioSourceData> Borrowed(AudioSourceData* source) {
    // The aliasing constructor with an empty owner makes a pointer that counts no references.
    // Dropping the last copy deletes nothing, and holding one does not keep the source out of the
    // pool.
    return {std::shared_ptr<void>(), source};
}

template <class Row>
std::vector<Row> RowsOfThisEdition(const Engine::SceneObject& map) {
    // Filters a copy, so the component keeps its full list.
    std::vector<Row> rows = map.GetComponent<PackMap<Row>>()->Datas;
    std::erase_if(rows, [](const Row& row) { return !row.IsOfThisEdition(); });
    return rows;
}

}  // namespace

// --- Life

SoundManager::SoundManager(IServiceLocator* container)
    : SoundEffects(container),
      _sounds(AssetBundleType::Sounds, "SoundPackMap", std::bind_front(&SoundManager::InitSounds, this)),
      _biomeMusic(AssetBundleType::BiomeMusic, "BiomeMusicPackMap",
                  std::bind_front(&SoundManager::InitBiomeMusic, this)),
      _backgroundMusic(AssetBundleType::BackgroundMusic, "BackgroundMusicPackMap",
                       std::bind_front(&SoundManager::InitBackgroundMusic, this)),
      _biomeMusicTransitionTask(std::bind_front(&SoundManager::SmoothMusicTransitionOverlap, this)) {
    // _followedSettings starts as null, so this call subscribes to the settings and fills the
    // mixer's volumes before the first event arrives.
    FollowSettings();
    container->ApplicationClosed().Subscribe(this, &SoundManager::Dispose);
    container->InjectedMenu().Subscribe(this, &SoundManager::OnInjectedMenu);
    container->InjectedGame().Subscribe(this, &SoundManager::OnInjectedGame);
    container->EjectedGame().Subscribe(this, &SoundManager::OnEjectedGame);
}

SoundManager::~SoundManager() {
    StopMenuClock();
    DisposeSources();
}

// Subscriptions go first, so that events do not reach a half-emptied manager. The destructor
// repeats StopMenuClock and DisposeSources, which find nothing left to do after this.
void SoundManager::Dispose() {
    DropSubscriptions();
    DisposeEffects();
    _biomeMusicTransitionTask.Dispose();
    StopMenuClock();
    DisposeSources();
    _repository.clear();
    _biomeMusicRepository.clear();
    _backgroundMusicRepository.clear();
    for (BundleTable* table : {&_sounds, &_biomeMusic, &_backgroundMusic}) table->Dispose();
}

void SoundManager::DisposeSources() {
    // The list is swapped for an empty one before the walk, so changes to _sources during Dispose
    // cannot upset the loop, and a second call finds nothing.
    for (AudioSourceData* source : std::exchange(_sources, {})) {
        source->Dispose();
        if (auto pools = _container->PoolManager()) pools->Put(source);
    }
}

void SoundManager::StopMenuClock() {
    if (_menuClock) std::exchange(_menuClock, {}).Dispose();
}

void SoundManager::OnInjectedMenu() {
    StopMenuClock();
    _menuClock = Task(RunMenuClock());
    // Later menus go on with the tune of the world that was left.
    auto play = [this] {
        // The clip is remembered when a cross-fade ends, so this holds only until the first tune
        // has fully come in.
        if (!_curBiomeMusicClip) PlayBiomeMusic(MenuTune);
    };
    BiomeMusicIsLoaded() ? play() : LoadBiomeMusic(play);
}

void SoundManager::OnInjectedGame() {
    StopMenuClock();
    // Only the sound volume drops to zero here; it comes back through UnMute when the world
    // reports that it is built.
    _isInWorld = _isMuted = true;
    ApplyVolumes();
    _container->EngineEvents()->OnUpdate().Add(this, &SoundManager::OnUpdate);
    _container->World()->WorldBuilded.Subscribe(this, &SoundManager::UnMute);
}

void SoundManager::OnEjectedGame() {
    // Leaving without having entered a world does nothing, so the update handler is removed once
    // for each time it was added.
    if (!std::exchange(_isInWorld, false)) return;
    _container->EngineEvents()->OnUpdate().Remove(this, &SoundManager::OnUpdate);
    StopPlayingDig();
    // Covers a world left before it was built, which would otherwise keep the menu silent.
    UnMute();
}

Engine::Routine SoundManager::RunMenuClock() {
    while (true) {
        AdvanceClock(Engine::Clock::Now());
        co_yield Engine::NextFrame;
    }
}

void SoundManager::OnUpdate() {
    AdvanceClock(_container->EngineEvents()->EngineTime());
}

// Time is set before the event is raised, so listeners already read the new value. The settings
// are polled here because their replacement is not announced to this class.
void SoundManager::AdvanceClock(float time) {
    FollowSettings();
    _mixer.Time = time;
    TimeUpdater.Raise();
}

void SoundManager::UnMute() {
    if (std::exchange(_isMuted, false)) ApplyVolumes();
}

// Resetting the settings replaces the object.
void SoundManager::FollowSettings() {
    IGameSettings* settings = _container->GameSettings();
    if (std::exchange(_followedSettings, settings) == settings) return;
    settings->OnSoundVolumeChange.Add(this, &SoundManager::OnVolumeChanged);
    settings->OnMusicVolumeChange.Add(this, &SoundManager::OnVolumeChanged);
    ApplyVolumes();
}

void SoundManager::ApplyVolumes() {
    const IGameSettings& settings = *_container->GameSettings();
    _mixer.SoundVolume = _isMuted ? 0 : settings.SoundVolume();
    _mixer.MusicVolume = settings.MusicVolume();
    // The argument is a share of the full volume, as in the cross-fade. A fade in progress sets
    // its own shares again on the next frame.
    for (AudioSourceData* source : _sources) source->SetVolume(1);
}

// --- Tables

void SoundManager::InitSounds(const Engine::SceneObject& map) {
    std::map<std::string, std::vector<SoundPackMapData>> groups;
    for (const auto& row : RowsOfThisEdition<SoundPackMapData>(map)) groups[row.ClipType].push_back(row);
    // try_emplace leaves names that are already there untouched, so pointers handed out by
    // FindSound survive another load.
    for (const auto& [name, rows] : groups) _repository.try_emplace(name, rows);
}

void SoundManager::InitBiomeMusic(const Engine::SceneObject& map) {
    // Built aside and moved in at the end, so a conflict that throws leaves the former table
    // whole. If two rows serve plains, the first takes the place, the second emplace returns false
    // and the load fails.
    std::map<BiomeId, BundledClip> table;
    for (const auto& row : RowsOfThisEdition<BiomeMusicPackMapData>(map)) {
        const BundledClip clip(AssetBundleType::BiomeMusic, row.ClipPath);
        for (BiomeId biome : ValuesOf<BiomeId>()) {
            if (row.Serves(biome) && !table.emplace(biome, clip).second)
                throw FormatError("two tunes claim the biome " + ToString(biome));
        }
    }
    _biomeMusicRepository = std::move(table);
}

void SoundManager::InitBackgroundMusic(const Engine::SceneObject& map) {
    // Rows are appended below, so without this a second load would list each tune twice.
    _backgroundMusicRepository.clear();
    for (const auto& row : RowsOfThisEdition<BackgroundMusicPackMapData>(map))
        _backgroundMusicRepository.emplace_back(AssetBundleType::BackgroundMusic, row.ClipPath);
}

const SoundMapValue* SoundManager::FindSound(const std::string& soundType) {
    // Requests the table without waiting for it. Null can therefore mean an unknown name or a
    // table still to come; IsLoaded tells them apart.
    LoadSounds({});
    auto found = _repository.find(soundType);
    return found == _repository.end() ? nullptr : &found->second;
}

// --- Playing

SoundHandler SoundManager::PlayAudioClip(Clip clip, const SoundPlay& play) {
    if (Engine::OnMainThread())
        return std::make_shared<AudioSourceDataHandler>(Borrowed(PlayAudioClipInternal(clip, play)));
    // The lambda copies clip and play, as the caller's objects may be gone when the queue runs.
    Queue([=, this] { PlayAudioClipInternal(clip, play); });
    return EmptySoundHandler();
}

SoundHandler SoundManager::PlayAudioClip(const SoundMapValue& sound, const SoundPlay& play) {
    if (Engine::OnMainThread()) return PlayAudioClip(sound.AudioClip(), play);
    Queue([=, this] { PlayAudioClip(sound, play); });
    return EmptySoundHandler();
}

SoundHandler SoundManager::PlayAudioClip(const std::string& soundType, const SoundPlay& play) {
    if (!Engine::OnMainThread()) {
        Queue([=, this] { PlayAudioClip(soundType, play); });
        return EmptySoundHandler();
    }
    if (const SoundMapValue* sound = FindSound(soundType)) return PlayAudioClip(*sound, play);
    // With the table in place the name is simply unknown, and the caller gets null instead of a
    // handler.
    if (IsLoaded()) return nullptr;

    // The caller gets this handler now; after the load, PlayAudioClipInternal gives it the source
    // just before playing.
    SoundHandler deferred = EmptySoundHandler();
    auto start = [=, this] { PlayAudioClipInternal(_repository.at(soundType).AudioClip(), play, deferred); };
    LoadSounds([=, this] { Queue(start); });
    return deferred;
}

bool SoundManager::WouldBeHeard(const SoundPlay& play) const {
    // Music ignores both the mute and the distance.
    if (play.IsMusic) return _mixer.MusicVolume > 0;
    // A loop outlasts the silence of the loading screen.
    if (_container->GameSettings()->SoundVolume() <= 0 || (_isMuted && !play.IsLoop)) return false;
    if (play.SpatialBlend <= 0 || !_isInWorld) return true;
    const IPlayerController* player = _container->LocalPlayer();
    // Squares are compared to spare the root: an offset of (6, 0, 8) gives 100, heard with
    // MaxDistance 16 (256) but not with 9 (81). Without a player the sound counts as heard.
    return !player || (player->TrPosition() - play.WorldPos).SqrLength() <= play.MaxDistance * play.MaxDistance;
}

AudioSourceData* SoundManager::PlayAudioClipInternal(const Clip& clip, const SoundPlay& play,
                                                     const SoundHandler& handler) {
    if (!clip || !WouldBeHeard(play)) return nullptr;
    AudioSourceData* source = _container->PoolManager()->GetAudioSourceData(clip->name);
    if (!source) return nullptr;
    // Hooked up before Init and Play, so that a stop reported early is not missed.
    source->StateChanged.Add(this, &SoundManager::OnSourceStateChanged);
    TimeUpdater.Add(source, &AudioSourceData::OnTimeUpdated);
    _sources.push_back(source);

    source->Init(clip, play, _mixer);
    if (handler) handler->Start(Borrowed(source));
    source->Play();
    return source;
}

void SoundManager::OnSourceStateChanged(AudioSourceData& source, AudioSourceStateType) {
    if (source.State() != AudioSourceStateType::Stopped) return;
    // Unhooked before the source goes back, so its next use does not report here twice.
    source.StateChanged.Remove(this, &SoundManager::OnSourceStateChanged);
    std::erase(_sources, &source);
    _container->PoolManager()->Put(&source);
}

// Holders keep a guid and ask again each time, because a stored pointer may by then be back in the
// pool.
AudioSourceData* SoundManager::TryGetAudioSourceData(const Guid& guid) const {
    auto found = std::ranges::find(_sources, guid, &AudioSourceData::Guid);
    return guid == Guid::Empty || found == _sources.end() ? nullptr : *found;
}

void SoundManager::StopPlayingAudioClip(const Guid& guid, bool waitForEnd) {
    OnMainThread([=, this] {
        // Looked up inside the callback, so a source that ended in the meantime is just not found.
        if (AudioSourceData* source = TryGetAudioSourceData(guid)) source->Stop(waitForEnd);
    });
}

void SoundManager::PlayRaining() {
    _isRaining = true;
    // The rain may be over before the table is there.
    auto start = [this] {
        const SoundMapValue* rain = FindSound("Raining");
        // The last test keeps a repeated call from laying a second loop over the first.
        if (!rain || !_isRaining || TryGetAudioSourceData(_rainId)) return;
        const SoundPlay play{.Volume = RainVolume, .SpatialBlend = 0, .IsLoop = true};
        if (AudioSourceData* source = PlayAudioClipInternal(rain->AudioClip(), play)) _rainId = source->Guid();
    };
    IsLoaded() ? start() : LoadSounds(start);
}

void SoundManager::StopRaining() {
    _isRaining = false;
    StopPlayingAudioClip(_rainId, false);
}

// --- Music

void SoundManager::PlayBiomeMusic(BiomeId biomeId) {
    auto found = _biomeMusicRepository.find(biomeId);
    // A request during a fade is dropped, not queued; the caller has to ask again.
    if (found == _biomeMusicRepository.end() || _biomeMusicTransitionTask.IsRunning()) return;
    const Clip& clip = found->second.Clip();
    if (clip && clip != _curBiomeMusicClip) _biomeMusicTransitionTask.Start(clip);
}

Engine::Routine SoundManager::SmoothMusicTransitionOverlap(Clip newClip) {
    const SoundPlay play{.Volume = BiomeMusicVolume, .SpatialBlend = 0, .IsLoop = true, .IsMusic = true};
    AudioSourceData* next = PlayAudioClipInternal(newClip, play);
    if (!next) co_return;
    AudioSourceData* old = TryGetAudioSourceData(_curBiomeMusicId);

    // With frames of 0.03 s the share grows by 0.01, so the fade takes about 100 frames.
    for (float share = 0; share < 1; share += Engine::Clock::Delta() / CrossFadeSeconds) {
        next->SetVolume(share);
        if (old) old->SetVolume(1 - share);
        co_yield Engine::NextFrame;
    }
    // The loop ends with the last share set still below 1.
    next->SetVolume(1);
    // Must come before the id is overwritten, or the new tune would be stopped in place of the
    // old.
    StopPlayingAudioClip(_curBiomeMusicId, false);
    _curBiomeMusicId = next->Guid();
    _curBiomeMusicClip = newClip;
}

SoundHandler SoundManager::PlayRandomBackgroundMusic(std::function<bool(const std::string&)> predicate) {
    std::vector<BundledClip> tracks = _backgroundMusicRepository;
    // The predicate picks the tracks to leave out. If it rejects them all, the full list is used
    // again.
    if (predicate) std::erase_if(tracks, [&](const BundledClip& track) { return predicate(track.Path()); });
    if (tracks.empty()) tracks = _backgroundMusicRepository;
    if (tracks.empty()) return nullptr;

    const Clip clip = tracks[static_cast<size_t>(RandomManager::Next(static_cast<int>(tracks.size())))].Clip();
    if (!clip) return nullptr;
    SoundHandler handler = PlayAudioClip(clip, {.SpatialBlend = 0, .IsMusic = true});
    handler->Execute([this](AudioSourceData& track) { _currentBackgroundMusicId = track.Guid(); });
    return handler;
}

void SoundManager::CleareBackgroundMusic() {
    StopPlayingAudioClip(std::exchange(_currentBackgroundMusicId, Guid::Empty), false);
    _backgroundMusic.Invalidate();
}

void SoundManager::MuteBackgroundMusic(bool mute) {
    if (AudioSourceData* track = TryGetAudioSourceData(_currentBackgroundMusicId)) track->Mute(mute);
}

}  // namespace Vantor::Cubora
