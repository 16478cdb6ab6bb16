/*
 * Carries a pooled Chunk through its life: filling from stored data, waiting for neighbours,
 * generation, lighting, frame updates, and the way back to the pool. Progress is driven by _state,
 * whose changes come back through OnChunkStateChanged, and by neighbours, which tell one another
 * when they appear or have their biome. Generation runs as a task and its follow-up checks that
 * the object still stands for the same column, because pooling lets one object serve many columns
 * in turn. Leaving takes two steps: Dispose unhooks the column and queues a task, and PostDispose
 * later empties the object and returns it. Work with the world library shares one global lock,
 * taken through NativeLock.
 */
#include <unordered_map>

#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/EntityData.h"
#include "entities/ai/AwaitedEntities.h"
#include "entities/ai/AwayItems.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "frame/DebugVantor.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/panels/IPanels.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "items/DropableItem.h"
#include "native/NativePlugin.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "redstone/IRedstoneManager.h"
#include "services/analytics/StatisticsController.h"
#include "services/season/SeasonEventsController.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/Biome.h"
#include "world/persistence/LostRecords.h"
#include "world/storage/Chunk.h"
#include "world/storage/ChunkSaveTask.h"
#include "world/storage/Chunklet.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"
#include "world/storage/LightController.h"
#include "world/tables/BlockMap.h"

namespace Vantor::Cubora {

namespace {

// In milliseconds, so a waiting thread logs about once in ten seconds.
constexpr int NativeLockTimeout = 10'000;

// One lock for the whole process: while a column is being let go or emptied here, no other holder
// of a NativeLock can be at work, whichever column it deals with.
TimedLock nativeGlobalLock;

// By Chunk::Side, in columns.
constexpr Vector2i SideSteps[Chunk::Sides] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}};

// People stay when the ground under them goes.
bool IsPerson(EntityId id) {
    return id == EntityId::Player || id == EntityId::SpectatorBoy || id == EntityId::SpectatorGirl;
}

}  // namespace

// With Waits the loop logs after each timeout and tries again until the lock is had. With GivesUp
// the first timeout throws; since the constructor then hasn't finished, the destructor doesn't run
// and can't unlock what was not taken.
NativeLock::NativeLock(Patience patience) {
    while (!nativeGlobalLock.TryLockFor(NativeLockTimeout)) {
        DebugVantor::LogError("The world library's lock didn't come free.");
        if (patience == GivesUp) throw std::runtime_error("lock timeout");
    }
}
NativeLock::~NativeLock() {
    nativeGlobalLock.unlock();
}

// Handlers are called once and then forgotten, while the lock is held. The chunk is remembered
// after that, so WasRaised stays true until Reset, which PostDispose calls before the object is
// pooled.
void ChunkRenderedEvent::Raise(Chunk* chunk) {
    std::lock_guard lock(_lock);
    _handlers.Raise(chunk);
    _handlers.Clear();
    _chunk = chunk;
}
void ChunkRenderedEvent::Reset() {
    std::lock_guard lock(_lock);
    _handlers.Clear();
    _chunk = nullptr;
}
bool ChunkRenderedEvent::WasRaised() const {
    std::lock_guard lock(_lock);
    return _chunk;
}

// --- Making and pooling

Chunk::Chunk(IServiceLocator& container)
    : _container(container),
      _blocks(std::make_unique<BlockData[]>(BLOCKS_COUNT)),
      _biome(std::make_unique<Cubora::Biome>(container)),
      _lightProcessor(*this) {
    for (int i = 0; i < CHUNKLET_COUNT; i++) {
        _chunklets[size_t(i)] = std::make_unique<Chunklet>(*this, i);
        _chunklets[size_t(i)]->ChunkletRendered.Add(this, &Chunk::OnChunkletRendered);
    }
    // These subscriptions last as long as the object, pooled or not. Per-frame ones are added in
    // OnGameInjected and the tick in OnGetFromPool.
    _state.ChunkStateChanged.Add(this, &Chunk::OnChunkStateChanged);
    _container.InjectedGame().Subscribe(this, &Chunk::OnGameInjected);
    _container.EjectedGame().Subscribe(this, &Chunk::OnGameEjected);
}

Chunk::~Chunk() {
    // Comes first, so that no event reaches members that are being destroyed.
    DropSubscriptions();
    if (_state.State() > ChunkStateType::Cached)
        DebugVantor::LogError("Destroying not cached object " + ToString() + "!");
}

IWorld* Chunk::World() const {
    return _container.World();
}

void Chunk::OnGameInjected() {
    if (IEngineEvents* events = _container.EngineEvents()) {
        events->OnUpdate().Add(this, &Chunk::OnUpdate);
        events->OnLateUpdate().Add(this, &Chunk::OnLateUpdate);
    }
    _lightProcessor.OnGameInjected();
}

void Chunk::OnGameEjected() {
    if (IEngineEvents* events = _container.EngineEvents()) {
        events->OnUpdate().Remove(this, &Chunk::OnUpdate);
        events->OnLateUpdate().Remove(this, &Chunk::OnLateUpdate);
    }
}

// Ticks reach the object between this call and OnPutToPool. Frame updates stay subscribed in the
// pool as well, which is why OnUpdate and OnLateUpdate ask IsStable first.
void Chunk::OnGetFromPool() {
    if (IEngineEvents* events = _container.EngineEvents()) events->OnTick().Subscribe(this, &Chunk::OnTick);
    _entities.Clear();
}

void Chunk::OnPutToPool() {
    if (IEngineEvents* events = _container.EngineEvents()) events->OnTick().Unsubscribe(this, &Chunk::OnTick);
    // The next column must not inherit the changed mark of this one.
    SetIsChanged(false);
    _state.OnPutToPool();
}

// --- Filling

void Chunk::Init(Chunk2i worldPos) {
    _worldPos = worldPos;
    // Sections are stacked 16 cells apart, so the one with index 3 starts at height 48.
    for (auto& section : _chunklets) section->Init(Vector3i(worldPos.Pos.x, 16 * section->Index, worldPos.Pos.z));
    for (int i = 0; i < BLOCKS_COUNT; i++) StoreCell(_blocks[i], BlockDatas::AirBlock);
    _lightProcessor.ResetLight();
    // Of the last column, or of a file that failed half-way.
    _lightProcessor.IsLightPopulated = false;
    BiomeInitedCounter = _hasVillage = 0;
    // The state moves on last, when cells, light and counters no longer hold anything of the
    // previous column.
    _state.OnChunkInited();
}

void Chunk::InitializeData(const Heights& heightMap) {
    HeightMap = heightMap;
    _biome->Init(BiomeId::Default);
}

void Chunk::Init(std::vector<std::shared_ptr<DropableItem>> items, const std::vector<EntityData>& entities) {
    if (_biomeId < 0) {
        // The most common one, of equals the first met.
        std::array<int, 256> counts{};
        for (uint8_t biome : Biomes) counts[biome]++;
        // Compares entries by how often their biome occurs, not by its number. For Biomes
        // beginning 3, 1, 1, 3, 7 and ending there, the counts are 2 for 3, 2 for 1 and 1 for 7,
        // and the 3 at the front is taken.
        _biomeId = *std::max_element(Biomes.begin(), Biomes.end(),
                                     [&](uint8_t a, uint8_t b) { return counts[a] < counts[b]; });
    }
    _biome->Init(BiomeId(_biomeId));
    // Pending diffs go into the cells before the chunk is reported as filled, because that state
    // can lead straight on to lighting.
    ApplyDiffs();
    _state.OnChunkFilled();

    const GameData* game = _container.GameData();
    const bool isGuest = game && Rules::IsGuest(*game);
    // The host's lie on his device alone.
    if (isGuest) items = AwayItems::Current().Take(_worldPos, _container);
    // One that fails costs only itself, not the column.
    SeasonEventsController* seasons = _container.SeasonEvents();
    // Runs one step and logs its error instead of letting it out, and notes the loss, so the loop
    // goes on with the next item or entity.
    auto adopt = [](auto step) {
        if (!LogErrorsOf(step)) LostRecords::Note();
    };
    for (auto& item : items)
        adopt([&] {
            // The item gets its owner and a new Guid before it is registered with the season,
            // which records it under that Guid, and before the move, after which the pointer is
            // empty.
            item->Chunk = this;
            item->Guid = Guid::NewGuid();
            if (seasons)
                seasons->RegisterDropFromSave(item->ItemId, item->DecorId, item->Guid,
                                              Cubora::Utils::ToV3i(item->ItemPosition()));
            _chunkItems.Add(std::move(item));
        });
    if (SpawnManagerBase* spawner = _container.SpawnManager()) {
        spawner->Awaited().Forget(_worldPos);  // of a reading that failed
        for (const EntityData& entity : entities)
            adopt([&] { spawner->SpawnEntity(this, entity, {.dummy = isGuest, .stored = true}); });
    }
    if (IRedstoneManager* redstone = _container.RedstoneManager()) redstone->AddChunkToRedstone(this);
    _dropItems = true;
    FixDropableItems();
    // Registering is left to the main thread. By the time the task runs the object may have left
    // its column, so DropItems checks again.
    ThreadProcessor::Instance().AddTask([this] { DropItems(); }, Priority::MainThread);
}

void Chunk::ApplyDiffs() {
    const FromOthers scope;
    GameData* game = _container.GameData();
    if (!game) return;
    // Every cell with a pending diff is marked unsettled, even if applying them then turns out to
    // change nothing.
    for (const ChunkDiff& diff : game->Diffs->GetDiffs(_worldPos))
        World()->Unsettled.Add({diff.WorldPos, _worldPos.Dimension});
    if (!game->Diffs->TryApplyDiff(*this)) return;
    // Stored light was worked out for the cells without the diffs, so it has to be made anew.
    _lightProcessor.IsLightPopulated = false;
    MarkAsChanged(true);  // the world's next record no longer has them
}

void Chunk::EndDiffs(Vector3i position) const {
    if (GameData* game = _container.GameData()) game->Diffs->Forget(_worldPos, position);
}

// What a column is made of comes to guests as a whole.
void Chunk::TellOthers(Vector3i position, const BlockData& before) const {
    ChangeOutbox* outbox = ChangeOutbox::Current();
    // Changes made before generation is complete are not noted one by one. The position is local
    // to the column and becomes a world position by adding the column's origin.
    if (outbox && IsStable() && BiomeInitedCounter == CompleteBiome)
        outbox->Note({position + _worldPos.Pos, _worldPos.Dimension}, before);
}

void Chunk::DropItems() {
    // The exchange lets one caller through for each filling. An unstable chunk returns before it,
    // so the flag stays set for a later call.
    if (!IsStable() || !_dropItems.exchange(false)) return;
    for (auto& item : _chunkItems.Items()) _container.DropManager()->RegisterExistingItem(item, true);
}

void Chunk::FixDropableItems() {
    if (!IsStable()) return;
    for (auto& item : _chunkItems.Items()) {
        // An item that counts another chunk as its own is first offered to CorrectItemChunk. If
        // that fails, it is taken back by this chunk, so that disposing of it happens under this
        // owner.
        if (item->Chunk == this || item->CorrectItemChunk(this)) continue;
        item->Chunk = this;
        item->Dispose();
    }
}

void Chunk::RaiseBiomeInited() {
    for (auto& section : _chunklets) section->CanEvolve = true;
    BiomeInited.Raise(this);
    StatisticsController::Instance().ChunkBiomeInited(_biome->BiomeId());
}

void Chunk::StartDisposeProtectionTimer() {
    _disposeProtectionTimer = Constants::DisposeProtectionTime;
}

// --- Neighbours

std::vector<Chunk*> Chunk::GetNeighbors() const {
    std::vector<Chunk*> neighbors;
    for (int side = 0; side < Sides; side++)
        if (Chunk* neighbour = Neighbor(Side(side))) neighbors.push_back(neighbour);
    return neighbors;
}

Chunk* Chunk::GetNeighbourChunk(Vector2i pos) {
    // Gives the direction along one axis, not the distance: a column starting at 0 yields -1 for
    // position -1, 0 for 0 and 1 for SIZE_X. A position several columns away therefore still leads
    // to the adjacent neighbour, and callers should ask about cells at most one column off.
    auto step = [](int to, int from) { return to < from ? -1 : to >= from + SIZE_X ? 1 : 0; };
    Vector2i steps(step(pos.x, _worldPos.Pos.x), step(pos.z, _worldPos.Pos.z));
    auto side = std::find(std::begin(SideSteps), std::end(SideSteps), steps);
    // Steps of (0, 0) are not in SideSteps, so a position inside this column ends up here as the
    // chunk itself. For a side without a neighbour the result is null.
    return side == std::end(SideSteps) ? this : Neighbor(Side(side - SideSteps));
}

bool Chunk::IsEdgeChunk() const {
    return GetNeighbors().size() < Sides;
}

bool Chunk::MeAllNeigboursHaveLight() const {
    std::vector<Chunk*> neighbors = GetNeighbors();
    // The count has to be checked too, since all_of is true for an empty list and would pass a
    // chunk standing alone.
    return _state.IsHasLight() && neighbors.size() == Sides &&
           std::all_of(neighbors.begin(), neighbors.end(), [](Chunk* chunk) { return chunk->_state.IsHasLight(); });
}

// Links the chunks around this one, and tells whether there is a reason to go on: `source` is none or this chunk, or
// others count now than before.
template <class Counts>
bool Chunk::LookAround(Vector2i source, std::atomic<uint8_t>& known, Counts counts) {
    // One bit per side. If the sides 0 and 2 count, found is 1 + 4 = 5; had known been 5 already,
    // a call from some other source returns false, and had it been 1, it returns true.
    uint8_t found = 0;
    for (int side = 0; side < Sides; side++) {
        Chunk2i address(_worldPos.Pos + SideSteps[side] * SIZE_X, _worldPos.Dimension);
        Chunk* neighbour = World()->GetChunk(address);
        auto& link = _neighbors[size_t(side)];
        // The link is stored first and checked afterwards. A neighbour that leaves in between
        // either clears the link itself or is seen here as unstable or moved, and the link is
        // emptied.
        link.store(neighbour);
        // One that leaves takes its links away, perhaps just before this one was made.
        if (neighbour && !(neighbour->IsStable() && neighbour->_worldPos == address)) link.store(neighbour = nullptr);
        if (neighbour && counts(*neighbour)) found |= uint8_t(1 << side);
    }
    // The new mask is stored even when the caller does nothing with the result, so the next call
    // compares with what was seen now.
    uint8_t before = known.exchange(found);
    return source == Vector2i::Undefined || source == _worldPos.Pos || before != found;
}

void Chunk::CheckNeighborsAndGenerateBiomeOval(Vector2i source) {
    if (LookAround(source, _neighboursState, [](Chunk&) { return true; }) && !_state.IsBiomeInited())
        SendChunkToGenerator();
}

void Chunk::NotifyNeighborsBiomeOval(Vector2i source) {
    // Neighbours receive the original source, which is not their own position, so they react if
    // their own mask has changed and otherwise stay quiet.
    for (Chunk* neighbour : GetNeighbors()) neighbour->CheckNeighborsAndGenerateBiomeOval(source);
}

void Chunk::CheckNeighborsAndUpdateMeshOval(Vector2i source) {
    bool isChanged =
        LookAround(source, _neighboursInitedState, [](Chunk& chunk) { return chunk._state.IsBiomeInited(); });
    if (!isChanged || !_state.IsBiomeInited()) return;
    // Reports the chunk as filled once more, which gives OnChunkStateChanged another chance to
    // start the light now that a neighbour has gained or lost its biome.
    _state.OnChunkFilled();
}

void Chunk::NotifyNeighborsMeshOval(Vector2i source) {
    for (Chunk* neighbour : GetNeighbors()) neighbour->CheckNeighborsAndUpdateMeshOval(source);
}

void Chunk::SendChunkToGenerator() {
    Vector2i column = _worldPos.Pos;
    {
        std::lock_guard lock(_requestLock);
        // One request per column at a time. The column is the key, not the object, because a
        // reused object may ask for its new column while the old request is still queued.
        if (std::find(_generationRequests.begin(), _generationRequests.end(), column) != _generationRequests.end())
            return;
        _generationRequests.push_back(column);
    }
    // Meanwhile the object may have moved on to another column.
    auto isReady = [this, column] { return IsStable() && _worldPos.Pos == column; };
    auto generate = [this, isReady] {
        if (isReady()) _biome->Generate(*this);
    };
    auto goOn = [this, isReady, column] {
        {
            std::lock_guard lock(_requestLock);
            // Taken off the list before the check below, so that a column whose result is dropped
            // can be requested again.
            std::erase(_generationRequests, column);
        }
        if (!isReady()) return;
        // Its light was begun by the generator; what counts from here on is who comes later.
        LookAround(column, _neighboursInitedState, [](Chunk& chunk) { return chunk._state.IsBiomeInited(); });
        NotifyNeighborsMeshOval(column);
        World()->Awaken(_worldPos);
    };
    ThreadProcessor::Instance().AddTask(generate, goOn, Priority::High);
}

// --- From cells to light

// Whether the chunk can get its light: no cell around it may still change by generation.
bool Chunk::GetNeighborsState() const {
    // A world whose land doesn't go on has no generation to wait for.
    if (!Rules::LandGoesOn(*_container.GameData())) return true;
    if (!_container.LocalPlayer()) return false;
    bool isComplete = (_state.IsBiomeInited() && BiomeInitedCounter == CompleteBiome) || ShowPartiallyGeneratedChunks;
    for (int side = 0; side < Sides; side++) {
        Chunk* neighbour = Neighbor(Side(side));
        // A neighbour that is there must have its biome. One that is missing is accepted if this
        // chunk is itself complete, since nothing present can then still write into it; with a
        // single side empty and this chunk incomplete, the answer is false.
        if (neighbour ? !neighbour->_state.IsBiomeInited() : !isComplete) return false;
    }
    return true;
}

void Chunk::OnChunkStateChanged(ChunkStateType previous, ChunkStateType current) {
    // Also guards the uses of GameData below, which are not checked for null.
    if (!_container.GameInjected()) return;
    if (current == ChunkStateType::ReadyToLight) {
        _lightProcessor.UpdateSkyLight();
        _lightProcessor.DoLight(true);
        if (Rules::IsHost(*_container.GameData()))
            _container.Network()->Peer2PeerManager()->ServerRpc().SendChunkReady();
    } else if (current == ChunkStateType::Filled && GetNeighborsState()) {
        bool isAlone = _container.GameData()->WorldData.MultiplayerType == MultiplayerType::None;
        BaseMultiplayerModeManager* mode = isAlone ? nullptr : _container.Network()->MultiplayerManager();
        // With a multiplayer mode the step to ReadyToLight isn't taken here; the column is
        // subscribed with the mode instead.
        if (mode)
            mode->Subscribe(_worldPos);
        else
            _state.OnChunkReadyToLight();
    }
    ChunkStateChanged.Raise(this, previous);
}

// --- Frames

void Chunk::OnUpdate() {
    if (!IsStable()) return;
    for (auto& section : _chunklets) section->OnUpdate();
}

void Chunk::OnLateUpdate() {
    if (!IsStable()) return;
    // Taking the flags and clearing them is one atomic step, so sections marked during the rebuild
    // are kept for the next frame.
    if (uint8_t own = _dirtySelfChunklets.exchange(0)) RebuildDirtyChunklets(own);
    uint32_t around = _dirtySurroundChunklets.exchange(0);
    // The order of sides matches the packed bytes, Forward lowest. With 0x0300 the Forward byte is
    // 0 and is skipped; after the shift the byte is 3, and the Back neighbour rebuilds its
    // sections 0 and 1. Flags for a side without a neighbour are dropped.
    for (Side side : {Forward, Back, Right, Left}) {
        Chunk* neighbour = around & 0xFF ? Neighbor(side) : nullptr;
        if (neighbour) neighbour->RebuildDirtyChunklets(uint8_t(around));
        around >>= 8;
    }
}

void Chunk::RebuildDirtyChunklets(uint8_t dirtyFlags) {
    // One light pass brings the whole column up to date.
    SetLightDirty(Vector3i::Zero, GetBlock(Vector3i::Zero));
    for (int i = 0; i < CHUNKLET_COUNT; i++)
        if (dirtyFlags >> i & 1) RequestMesh(i, false);
}

void Chunk::OnChunkletRendered(Vector3i) {
    // Comparing for equality raises the event once per column: later renders push the count past
    // the total, and PostDispose sets it back to zero. Without a local player the count doesn't
    // move, because the first condition ends the test.
    if (!_container.LocalPlayer() || ++_renderedCount != CHUNKLET_COUNT) return;
    ChunkRendered.Raise(this);
    if (EventManager* events = _container.EventManager()) events->RaiseChunkRendered(this);
}

// --- The world library

void Chunk::ChunkCreateNative() {
    static_assert(offsetof(Chunk2i, Pos) == 0);
    auto handleOf = [this](Side side) {
        // A side without a neighbour is handed over as a null handle.
        Chunk* neighbour = Neighbor(side);
        return neighbour ? neighbour->nchunk : nullptr;
    };
    // Cleared before the pass, so that the marks LightCompletionNative reads afterwards belong to
    // this pass alone.
    _isLightDirtyBuf.fill(0);
    BiomeInitedCounter_tmp = BiomeInitedCounter;
    NativePlugin::nChunk record{};
    // The record holds raw pointers into this chunk's own buffers, not copies, so these must stay
    // in place until ChunkDeleteNative.
    record._blocks = _blocks.get();
    record._heightMap = HeightMap.data();
    record._maxHeightMap = LiquidHeightMap.data();
    record.WorldPos = &_worldPos.Pos;
    record._light = _lightProcessor.LightHelper();
    record._prevLight = _lightProcessor.GetLightDataInner();
    record._increment = _lightProcessor.Increment();
    // The address of the handle, the same one ChunkDeleteNative passes on.
    record.me = &nchunk;
    record.ln = handleOf(Left);
    record.rn = handleOf(Right);
    record.fn = handleOf(Forward);
    record.bn = handleOf(Back);
    record.fln = handleOf(ForwardLeft);
    record.frn = handleOf(ForwardRight);
    record.bln = handleOf(BackLeft);
    record.brn = handleOf(BackRight);
    record._chunkletDirtyCount = _chunkletDirtyCount.data();
    record.Biomes = Biomes.data();
    record._isLightDirtyBuf = _isLightDirtyBuf.data();
    record.IsBiomeInited = _state.IsBiomeInited();
    record.IsBiomeInitedCounter = &BiomeInitedCounter;
    record.RandomSeed = _container.GameData()->WorldData.RandomSeed;
    record.Dimension = _worldPos.Dimension;
    record._heightMapReverse = HeightMapReverse.data();
    record._hasVillage = &_hasVillage;
    record.spawns = Biome::spawns.data();
    record.spawnsLength = &Biome::spawnsLength;
    record.blocks_cong = BlockMap::config().data();
    const LightController& light = *_container.Light();
    NativePlugin::CreateNativeChunk(light.SkyStep(), light.BlockStep(), light.SkyRuby(), light.BlockRuby(), record);
}

void Chunk::ChunkDeleteNative() {
    NativePlugin::DeleteNativeChunk(&nchunk);
}

void Chunk::LightCompletionNative(bool forceChunkletUpdate) {
    ChunkDeleteNative();
    // The marks lie in the chunk's own buffer, so they can still be read after the native chunk is
    // deleted. A section is redrawn if it is marked or if the caller forces them all.
    for (auto& section : _chunklets)
        if (forceChunkletUpdate || _isLightDirtyBuf[size_t(section->Index)]) section->SetChunkletDirty();
}

// --- The end

void Chunk::Dispose(const std::function<void()>& leave) {
    // Has to be read before the next line, which moves the state on.
    _awaitsLastSave = _state.CanBeSaved();
    _state.OnStartPuttingToCache();
    if (EventManager* events = _container.EventManager()) events->RaiseChunkDisposed(this);
    Addresses neighbors;
    {
        // Nobody would ask again: a chunk that isn't let go stays as a hole in the world.
        NativeLock lock(NativeLock::Waits);
        NativePlugin::nDisposeChunk(_worldPos.Pos.x, _worldPos.Pos.z);
        // Addresses are kept instead of pointers, since by the time PostDispose runs a neighbour's
        // object may stand for another column.
        for (Chunk* neighbour : GetNeighbors()) neighbors.push_back(neighbour->_worldPos);
    }
    // Called after the lock is released, so the callback doesn't run while other threads wait for
    // the library.
    if (leave) leave();
    // In the generator's queue, since a worker may be filling it just now.
    auto* task = ThreadTaskPool<ChunkSaveTask>::Get(Priority::High);
    task->Chunk = this;
    task->Neighbors = std::move(neighbors);
    ThreadProcessor::Instance().AddTask(task);
}

void Chunk::PostDispose(const Addresses& neighbors) {
    // A second call finds the chunk cached and does nothing, so the object can't be put into the
    // pool twice.
    if (_state.State() == ChunkStateType::Cached) return;
    {
        // No light pass may look at this column while it is emptied.
        NativeLock lock(NativeLock::Waits);
        for (Chunk2i address : neighbors) {
            Chunk* neighbour = World() ? World()->GetChunk(address) : nullptr;
            if (!neighbour) continue;
            for (auto& link : neighbour->_neighbors) {
                // Set anew for each link, because a failed exchange overwrites it with what the
                // link holds. The exchange clears links that still point here and leaves one alone
                // that already leads to another chunk.
                Chunk* self = this;
                link.compare_exchange_strong(self, nullptr);
            }
        }
        for (auto& link : _neighbors) link = nullptr;
        _lightProcessor.OnDispose();
    }
    // A failure skips the rest of this block but not the resets and the return to the pool below.
    try {
        FixDropableItems();
        const auto items = _chunkItems.Clear();
        // A guest's items are handed to AwayItems before they are disposed of, so that Init can
        // take them back when the column returns.
        if (const GameData* game = _container.GameData(); game && Rules::IsGuest(*game))
            AwayItems::Current().Keep(_worldPos, items);
        for (const auto& item : items) item->Dispose();
        DisposeEntities();
        if (SpawnManagerBase* spawner = _container.SpawnManager()) spawner->Awaited().Forget(_worldPos);
        if (ITileEntityManager* tiles = _container.TileEntityManager()) tiles->UnregisterTileEntitiesOnChunk(_worldPos);
        for (auto& section : _chunklets) section->ResetChunklet();
        IPanels::Current().LoadingScreen().Open({.ScreenState = LoadingScreenState::Update,
                                                 .ScreenType = LoadingScreenType::DestroyChunk,
                                                 .WorldPos = _worldPos});
    } catch (...) {
        DebugVantor::LogException();
    }
    // What is reset here would otherwise carry over to the next column: old neighbour masks could
    // hide a change in LookAround, and old dirty flags would ask for meshes it doesn't need.
    GenerateFunc = nullptr;
    _neighboursState = _neighboursInitedState = 0;
    _disposeProtectionTimer = _renderedCount = 0;
    _dirtySelfChunklets = 0;
    _dirtySurroundChunklets = 0;
    BiomeInitedCounter = 0;
    IsChunkInProcessing = false;
    ChunkRendered.Reset();
    // The last step: from here on the object belongs to someone else.
    _container.PoolManager()->Put(this);
}

void Chunk::DisposeEntities() {
    constexpr int FrameWaitMilliseconds = 1000;
    SpawnManagerBase* spawner = _container.SpawnManager();
    for (Entity* entity : _entities.Clear()) {
        if (!spawner || IsPerson(entity->Id())) continue;
        // The body moves on until its entity is disposed of.
        std::unique_lock<TimedLock> lock;
        // The lock is already held when it gets here, so it is adopted rather than locked again,
        // and it is released at the end of each round.
        if (spawner->EntitiesLock.TryLockFor(FrameWaitMilliseconds)) lock = {spawner->EntitiesLock, std::adopt_lock};
        VoxelPtr feet = entity->MovementController().FeetPtr();
        bool standsHere = feet.HasValue() && BlockHelper::WorldToChunkPosition(feet.WorldPos()) == _worldPos.Pos;
        bool belongsHere = entity->Chunk() && entity->Chunk()->_worldPos.Pos == _worldPos.Pos;
        // Either sign is enough: an entity standing in this column or one that names it as its
        // chunk. One that has moved on in both respects is left to its new column.
        if (standsHere || belongsHere) spawner->DisposeEntity(this, entity, {.saving = true});
    }
}

std::string Chunk::ToString() const {
    return "[Chunk: WorldPos: " + _worldPos.ToString() + ", IsChanged: " + (IsChanged() ? "True" : "False") +
           ", State: " + _state.ToString() + "]";
}

}  // namespace Vantor::Cubora
