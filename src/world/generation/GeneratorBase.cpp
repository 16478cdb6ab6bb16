/*
 * Keeps the land around the local player loaded, and the columns that others hold, by moving
 * addresses through sets that one lock guards. A column to make goes from a request to _buildDatas
 * and _waitingForCreate, one to destroy from _deleteDatas to _waitingForDestroy, and workers do
 * the making and destroying. Each tick with a placed player first sets the focus, then hands over
 * what is ready, and only then chooses new work. Need is checked again along the way, and a column
 * dropped there is chosen anew while it is still missing and wanted.
 */
#include "world/generation/GeneratorBase.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "entities/movement/MovementController.h"
#include "frame/DebugVantor.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/OvalHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/Chunklet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Need;

namespace {

constexpr int ChunkSide = Chunk::SIZE_X;
constexpr float DefaultFieldOfView = 60;
constexpr int FlatHeight = 6;
constexpr int TicksBetweenLooks = 5;    // at all land that is kept or stands
constexpr size_t MostShownAtOnce = 24;  // columns in a tick
constexpr int MostMadeForOthers = 24;   // at once: the local player's own land shares the queue with them

Chunk2i ChunkOf(const IPlayerController& player) {
    return BlockHelper::WorldToChunk2iPosition(player.CurrentPosChunk(),
                                               int16_t(Need(player.PlayerData()).DimensionType));
}

// Calls visit(step) for the columns at this distance from the middle, in steps of one column: along the axis that the
// player looks along, then across it, each from the middle outwards.
template <class Visit>
void ForRing(int radius, bool looksAlongX, Visit visit) {
    auto call = [&](int along, int across) { visit(looksAlongX ? Vector2i(along, across) : Vector2i(across, along)); };
    // Turns 0, 1, 2, 3, 4 into 0, -1, 1, -2, 2, so the middle comes first.
    auto outwards = [](int index) { return index % 2 ? -(index + 1) / 2 : index / 2; };
    if (radius == 0) return call(0, 0);
    for (int i = 0; i <= 2 * radius; i++) {
        int along = outwards(i);
        // A row inside the ring meets it at two columns, an outermost row lies on it entirely. At
        // radius 2 the rows 0, -1 and 1 give 2 each and the rows -2 and 2 give 5 each: 16 columns,
        // none twice.
        if (std::abs(along) < radius) {
            call(along, -radius);
            call(along, radius);
        } else {
            for (int j = 0; j <= 2 * radius; j++) call(along, outwards(j));
        }
    }
}

std::vector<Chunk2i> ChunksAround(Chunk2i center, int radius) {
    std::vector<Chunk2i> chunks;
    for (int x = -radius; x <= radius; x++)
        for (int z = -radius; z <= radius; z++) {
            // The circle alone would lose the four corners at radius 1, as 1 + 1 > 1; with them
            // that radius gives 9 columns. From radius 2 on this adds nothing, and at radius 0
            // only the centre is left.
            bool isBeside = std::abs(x) <= 1 && std::abs(z) <= 1;
            if (isBeside || x * x + z * z <= radius * radius)
                chunks.emplace_back(center.Pos + Vector2i(x, z) * ChunkSide, center.Dimension);
        }
    return chunks;
}

}  // namespace

GeneratorBase::GeneratorBase(IServiceLocator* container)
    : _container(container),
      _createChunksThreshold(PrefsManager::I().CreateThresholdParameter.Get()),
      _destroyChunksThreshold(PrefsManager::I().DestroyThresholdParameter.Get()) {
    IGameSettings& settings = *_container->GameSettings();
    OnRenderDistanceChanged(0, settings.RenderDistance());
    settings.OnRenderDistanceChange.Add(this, &GeneratorBase::OnRenderDistanceChanged);
    _container->EngineEvents()->OnTick().Subscribe(this, &GeneratorBase::OnTick);
    EventManager& events = *_container->EventManager();
    events.WorldPreGenerationFinished.Subscribe(this, &GeneratorBase::OnWorldPreGenerationFinished);
    events.PlayerRegistered.Add(this, &GeneratorBase::OnPlayerRegistered);
    _container->EjectedGame().Subscribe(this, &GeneratorBase::OnEjectedGame);
}

void GeneratorBase::OnEjectedGame() {
    DropSubscriptions();
}

void GeneratorBase::OnRenderDistanceChanged(int, int newValue) {
    using namespace Constants;
    _renderDistance = newValue;
    _predictionStrength = newValue <= PredictedMinRenderLow      ? PredictedPlayerPositionForwardOffsetLow
                          : newValue <= PredictedMinRenderMedium ? PredictedPlayerPositionForwardOffsetMedium
                                                                 : PredictedPlayerPositionForwardOffsetHigh;
}

// --- Players

IPlayerController* GeneratorBase::PlacedPlayer() const {
    IPlayerController* player = _container->LocalPlayer();
    return player && player->PlayerData() ? player : nullptr;
}

Chunk2i GeneratorBase::PlayersChunk() const {
    if (const IPlayerController* player = PlacedPlayer()) return ChunkOf(*player);
    return BlockHelper::WorldToChunk2iPosition(_container->GameData()->WorldData.WorldSpawnPosition,
                                               int16_t(DimensionType::Upper));
}

bool GeneratorBase::PlayerPlace::IsFar(Chunk2i address) const {
    return OvalHelper::GreaterThen(Chunk, address, float(SideSize));
}

bool GeneratorBase::PlayerPlace::IsFarWithOffset(Chunk2i address) const {
    return IsFar(Chunk2i(address.Pos + Predicted.Pos - Chunk.Pos, address.Dimension));
}

// Squares of large positions outgrow 32 bits, since 50000 * 50000 is 2500000000, hence the 64-bit
// steps. The -1 lies below every real square, so another dimension sorts first where the nearest
// leads and last where the farthest does.
int64_t GeneratorBase::PlayerPlace::Distance(Chunk2i address) const {
    if (address.Dimension != Predicted.Dimension) return -1;
    int64_t x = int64_t(address.Pos.x) - Predicted.Pos.x, z = int64_t(address.Pos.z) - Predicted.Pos.z;
    return x * x + z * z;
}

GeneratorBase::PlayerPlace GeneratorBase::Focus() const {
    std::lock_guard lock(_lock);
    return _focus;
}

void GeneratorBase::SetFocus(const IPlayerController& player) {
    // Filled before the lock is taken, then stored whole, so no worker sees a new chunk beside an
    // old prediction.
    PlayerPlace place;
    place.Chunk = place.Predicted = ChunkOf(player);
    place.Predicted.Pos += PredictedStep(player);
    place.SideSize = player.SideSize();
    std::lock_guard lock(_lock);
    _focus = place;
}

// Only the direction counts, not the speed. Height is taken out before normalising, or a fall
// would shorten the step. With a strength of 3 and the direction (0.6, 0.8) the products 1.8 and
// 2.4 both round to 2, so the step is two columns along each axis.
Vector2i GeneratorBase::PredictedStep(const IPlayerController& player) const {
    bool isWeak = _container->GameSettings()->GetPerformance() <= DevicePerformance::Low;
    if (isWeak || _predictionStrength == 0) return {};
    Engine::Vector3 velocity = player.PlayerMob().MovementController().PrevVelocity();
    velocity.y = 0;
    Engine::Vector3 ahead = velocity.Normalised() * float(_predictionStrength);
    return Vector2i(Engine::RoundToInt(ahead.x), Engine::RoundToInt(ahead.z)) * ChunkSide;
}

void GeneratorBase::OnWorldPreGenerationFinished() {
    _isWorldPreGenerationFinished = true;
    for (INetworkPlayer* player : Need(_container->Network()->PlayerManager()).GetPlayers()) OnPlayerRegistered(player);
}

void GeneratorBase::OnPlayerRegistered(INetworkPlayer* player) {
    auto* controller = dynamic_cast<IPlayerController*>(player);
    if (_isWorldPreGenerationFinished && controller && controller->PlayerData()) BuildWorld(*controller);
}

// --- The start

int GeneratorBase::RequiredChunksCountForStart() const {
    return OvalHelper::GetChunksCountContainedInMinimalStartOval(_renderDistance);
}

bool GeneratorBase::IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const {
    return OvalHelper::IsChunkContainedInMinimalStartOval(centralPos, pos, _renderDistance);
}

int GeneratorBase::GetPotentiallyVisibleChunksCount() const {
    IPlayerController* player = PlacedPlayer();
    return OvalHelper::GetChunksCount(true,
                                      player ? player->SideSize() : OvalHelper::WorldSizeToSideSize(_renderDistance));
}

// --- The stages of a chunk

int GeneratorBase::WaitingForCreateChunks() const {
    std::lock_guard lock(_lock);
    return int(_waitingForCreate.size());
}

// Under the lock.
bool GeneratorBase::IsBeingMade(Chunk2i chunkPos) const {
    // Callers hold the lock because std::mutex can't be taken twice by one thread. An address may
    // be in two sets for a while, such as in _requests and _buildDatas between CreateChunkData and
    // EndRequest.
    return _buildDatas.contains(chunkPos) || _waitingForCreate.contains(chunkPos) || _requests.contains(chunkPos);
}

bool GeneratorBase::BeginRequest(Chunk2i chunkPos) {
    std::lock_guard lock(_lock);
    // Check and entry happen under one lock, so of two callers at once just one gets true. Whoever
    // gets it has to see to EndRequest, or the address counts as being made until AbortBuild.
    return !IsBeingMade(chunkPos) && _requests.insert(chunkPos).second;
}

bool GeneratorBase::IsRequested(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    return _requests.contains(chunkPos);
}

void GeneratorBase::EndRequest(Chunk2i chunkPos) {
    std::lock_guard lock(_lock);
    _requests.erase(chunkPos);
}

void GeneratorBase::CreateChunkData(Chunk2i chunkPos, ChunkData data) {
    std::lock_guard lock(_lock);
    _buildDatas[chunkPos] = data;
}

int GeneratorBase::CountBeingMade(bool forOthers) const {
    std::lock_guard lock(_lock);
    // A kept column near the local player counts as his own, so each address falls on one side
    // only. One that is in two sets at that moment counts twice.
    const auto counts = [&](Chunk2i address) {
        return (_dontDestroyChunks.contains(address) && _focus.IsFar(address)) == forOthers;
    };
    return int(std::ranges::count_if(_waitingForCreate, counts) + std::ranges::count_if(_requests, counts) +
               std::ranges::count_if(_buildDatas, counts, [](const auto& entry) { return entry.first; }));
}

bool GeneratorBase::MaxCreateOperationCountReached() const {
    return _createChunksThreshold * float(_renderDistance) < float(CountBeingMade(false));
}

bool GeneratorBase::MaxDestroyOperationCountReached() const {
    std::lock_guard lock(_lock);
    return _destroyChunksThreshold * float(_renderDistance) < float(_waitingForDestroy.size() + _deleteDatas.size());
}

// --- Each tick

void GeneratorBase::OnTick(int64_t tick) {
    IPlayerController* player = PlacedPlayer();
    if (!player) return;
    // The focus comes first because the steps below measure from it. Handing over comes before
    // choosing, so what DestroyLeftovers picks now waits for the next tick and is checked once
    // more there.
    SetFocus(*player);
    StartDestroying();
    StartCreating();
    DestroyLeftovers();
    BuildWorld(*player);
    const bool isLookDue = tick % TicksBetweenLooks == 0;
    if (isLookDue) BuildKept();
    if (isLookDue || _isLandNearHidden) ShowWhatIsNear();
}

void GeneratorBase::StartDestroying() {
    std::vector<Chunk2i> leaving;
    {
        std::lock_guard lock(_lock);
        // The set is emptied in one go. An entry may be out of date, since the player may have
        // turned back or somebody may hold the column now. What is left out here is dropped, and
        // DestroyLeftovers finds it again if need be.
        for (Chunk2i address : std::exchange(_deleteDatas, {}))
            if (!IsBeingMade(address) && !_dontDestroyChunks.contains(address) && _focus.IsFarWithOffset(address))
                leaving.push_back(address);
        std::sort(leaving.begin(), leaving.end(),
                  [&](Chunk2i a, Chunk2i b) { return _focus.Distance(a) > _focus.Distance(b); });
        // Entered under the same lock that emptied _deleteDatas, so Destroy can't find the address
        // in neither set and queue it twice.
        _waitingForDestroy.insert(leaving.begin(), leaving.end());
    }
    for (Chunk2i address : leaving) {
        auto forget = [this, address] {
            std::lock_guard lock(_lock);
            _waitingForDestroy.erase(address);
        };
        ThreadProcessor::Instance().AddTask([this, address] { DestroyChunk(address); }, forget, Priority::High);
    }
}

void GeneratorBase::StartCreating() {
    std::vector<std::pair<Chunk2i, ChunkData>> ready;
    {
        std::lock_guard lock(_lock);
        // Kept columns pass wherever the player is. For the others the data is dropped when they
        // fail the distance check, and BuildOval asks again while they are in range and missing.
        for (auto& entry : std::exchange(_buildDatas, {}))
            if (_dontDestroyChunks.contains(entry.first) || !_focus.IsFarWithOffset(entry.first))
                ready.push_back(entry);
        std::sort(ready.begin(), ready.end(),
                  [&](auto& a, auto& b) { return _focus.Distance(a.first) < _focus.Distance(b.first); });
        for (auto& [address, data] : ready) _waitingForCreate.insert(address);
    }
    for (auto [address, data] : ready) {
        auto forget = [this, address = address] {
            std::lock_guard lock(_lock);
            _waitingForCreate.erase(address);
        };
        auto create = [this, address = address, data = data] { CreateChunk(address, data); };
        ThreadProcessor::Instance().AddTask(create, forget, Priority::High);
    }
}

void GeneratorBase::CreateChunk(Chunk2i chunkPos, ChunkData data) {
    if (IsUnneeded(chunkPos)) return;
    IWorld& world = *_container->World();
    if (data.Saved) {
        world.CreateChunk(chunkPos, data.IsOverride);
    } else {
        Chunk::Heights heights;
        heights.fill(_container->GameData()->WorldData.WorldType == WorldType::Flat ? FlatHeight : 0);
        world.CreateChunk(chunkPos, heights);
    }
    // A far column that passed the check above is there for others, so it starts hidden until
    // ShowWhatIsNear finds the player close.
    if (Focus().IsFar(chunkPos)) SetShown(world.GetChunk(chunkPos), false);
}

// Nobody here sees the land of players who are far away.
void GeneratorBase::SetShown(const Chunk* chunk, bool isShown) {
    if (!chunk) return;
    for (const auto& section : chunk->Chunklets()) section->SetShown(isShown);
}

void GeneratorBase::DestroyChunk(Chunk2i chunkPos) {
    {
        std::lock_guard lock(_lock);
        // A request or a hold may have come since the task was queued. Distance isn't checked
        // again: a column destroyed as the player returns is missing afterwards, and BuildOval
        // asks for it.
        if (IsBeingMade(chunkPos) || _dontDestroyChunks.contains(chunkPos)) return;
    }
    // Chunks are made and destroyed one after the other, so nobody makes this one meanwhile.
    _container->World()->DestroyChunk(chunkPos);
}

// --- What to make and what to destroy

void GeneratorBase::BuildWorld(IPlayerController& player) {
    BuildOval(player, player.CurrentPosChunk());
}

void GeneratorBase::BuildOval(IPlayerController& player, Vector3i chunkPos) {
    SetFocus(player);
    if (MaxCreateOperationCountReached()) return;
    const Chunk2i center(chunkPos.x, chunkPos.z, ChunkOf(player).Dimension);
    const int side = player.SideSize();
    Engine::Vector3 forward = player.TrRotation() * Engine::Vector3::Forward;
    float yaw = player.TrRotation().EulerAngles().y;
    float fov = player.FieldOfView() > 0 ? player.FieldOfView() : DefaultFieldOfView;
    IWorld& world = *_container->World();

    std::vector<Chunk2i> visible, invisible;
    // Rings grow outwards, so both lists run from near to far without a sort. A column that
    // IsChunkInRange calls neither visible nor invisible goes into no list.
    for (int radius = 0; radius <= side; radius++)
        ForRing(radius, std::abs(forward.x) > std::abs(forward.z), [&](Vector2i step) {
            Chunk2i address(center.Pos + step * ChunkSide, center.Dimension);
            if (world.GetChunk(address)) return;
            auto result = OvalHelper::IsChunkInRange(side, center, yaw, fov, address);
            if (result == ChunkInRangeResultType::Visible) visible.push_back(address);
            if (result == ChunkInRangeResultType::Invisible) invisible.push_back(address);
        });
    for (const std::vector<Chunk2i>* chunks : {&visible, &invisible})
        for (Chunk2i address : *chunks) {
            // Asked before each request, since a request may raise the count. What doesn't fit
            // follows on later ticks, which start again from the middle and skip what is loaded by
            // then.
            if (MaxCreateOperationCountReached()) return;
            CreateChunkRequest(address.Pos.x, address.Pos.z, address.Dimension);
        }
}

void GeneratorBase::RebuildWorld(IPlayerController& player) {
    // What is missing then follows with the next ticks.
    _container->World()->DestroyAllChunk(ChunkOf(player));
}

void GeneratorBase::Destroy(Chunk2i chunkPos) {
    std::lock_guard lock(_lock);
    if (!IsBeingMade(chunkPos) && !_waitingForDestroy.contains(chunkPos)) _deleteDatas.insert(chunkPos);
}

void GeneratorBase::DestroyLeftovers(IPlayerController& player) {
    SetFocus(player);
    DestroyLeftovers();
}

void GeneratorBase::DestroyLeftovers() {
    IWorld& world = *_container->World();
    std::vector<Chunk2i> far = world.GetAllChunksPos();
    PlayerPlace place = Focus();
    {
        std::lock_guard lock(_lock);
        std::erase_if(far,
                      [&](Chunk2i address) { return !place.IsFar(address) || _dontDestroyChunks.contains(address); });
    }
    std::sort(far.begin(), far.end(), [&](Chunk2i a, Chunk2i b) { return place.Distance(a) > place.Distance(b); });
    for (Chunk2i address : far) {
        if (MaxDestroyOperationCountReached()) return;
        Chunk* chunk = world.GetChunk(address);
        if (IsStable(chunk) && !chunk->DisposeProtectionEnabled()) Destroy(address);
    }
}

void GeneratorBase::AbortBuild() {
    std::lock_guard lock(_lock);
    // The holds in _dontDestroyChunks stay, so BuildKept asks for those columns again. Tasks
    // already queued aren't called back: a LookUp stops once its request is gone, but a
    // CreateChunk still runs if its column is needed.
    _requests.clear();
    _buildDatas.clear();
    _waitingForCreate.clear();
    _deleteDatas.clear();
    _waitingForDestroy.clear();
}

// --- Chunks for others

bool GeneratorBase::IsKept(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    return _dontDestroyChunks.contains(chunkPos);
}

bool GeneratorBase::IsUnneeded(Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    return _focus.IsFar(chunkPos) && !_dontDestroyChunks.contains(chunkPos);
}

std::vector<Chunk2i> GeneratorBase::BuildOrKeepChunksInRadius(Chunk2i chunkPos, int radius) {
    std::vector<Chunk2i> chunks = ChunksAround(chunkPos, radius);
    BuildOrKeepChunks(chunks);
    return chunks;
}

void GeneratorBase::BuildOrKeepChunks(const std::vector<Chunk2i>& chunks) {
    std::lock_guard lock(_lock);
    // Counts the holders: two calls for a column need two releases. Nothing is asked for here;
    // BuildKept does that on its next turn.
    for (Chunk2i address : chunks) _dontDestroyChunks[address]++;
}

// Those that are missing, whatever became of them: a larger view or a journey of the local player drops all requests.
void GeneratorBase::BuildKept() {
    std::vector<Chunk2i> missing;
    {
        std::lock_guard lock(_lock);
        for (const auto& [address, holds] : _dontDestroyChunks)
            if (!IsBeingMade(address)) missing.push_back(address);
    }
    if (missing.empty()) return;
    IWorld& world = *_container->World();
    std::erase_if(missing, [&](Chunk2i address) { return world.GetChunk(address); });
    const IPlayerManager& players = Need(_container->Network()->PlayerManager());
    std::vector<std::pair<int64_t, Chunk2i>> byDistance;
    for (Chunk2i address : missing) {
        // Distance to the nearest of all players, not just the local one. With no players it stays
        // at the largest value, and position alone decides the order.
        int64_t nearest = INT64_MAX;
        for (const INetworkPlayer* player : players.GetPlayers()) {
            const Vector3i corner = player->CurrentPosChunk();
            const int64_t x = int64_t{corner.x} - address.Pos.x, z = int64_t{corner.z} - address.Pos.z;
            nearest = std::min(nearest, x * x + z * z);
        }
        byDistance.emplace_back(nearest, address);
    }
    // Position breaks ties, as the map has no order of its own and equal distances could otherwise
    // swap places from pass to pass.
    std::ranges::sort(byDistance, {}, [](const auto& entry) {
        return std::tuple(entry.first, entry.second.Pos.x, entry.second.Pos.z, entry.second.Dimension);
    });
    // With 20 under way for others the budget is 4; with 24 or more nothing is asked for and the
    // rest waits for a later turn.
    for (int budget = MostMadeForOthers - CountBeingMade(true); const auto& [distance, address] : byDistance) {
        if (budget-- <= 0) return;
        CreateChunkRequest(address.Pos.x, address.Pos.z, address.Dimension);
    }
}

// Who comes to land that stood already sees first what is around him.
void GeneratorBase::ShowWhatIsNear() {
    const PlayerPlace place = Focus();
    std::vector<Chunk*> hidden;
    for (Chunk* chunk : _container->World()->GetAllChunks()) {
        const bool isNear = !place.IsFar(chunk->WorldPos());
        // Section 0 speaks for the whole column because SetShown changes all sections together.
        if (isNear == chunk->GetChunklet(0).IsShown()) continue;
        if (isNear)
            hidden.push_back(chunk);
        else if (IsKept(chunk->WorldPos()))
            SetShown(chunk, false);
    }
    std::ranges::sort(hidden, {}, [&](const Chunk* chunk) { return place.Distance(chunk->WorldPos()); });
    // Of 60 hidden columns this shows 24, then 24, then 12 on three ticks in a row. The flag is
    // true after the first two and so makes OnTick come back without waiting for the fifth tick.
    _isLandNearHidden = hidden.size() > MostShownAtOnce;
    if (_isLandNearHidden) hidden.resize(MostShownAtOnce);
    for (const Chunk* chunk : hidden) SetShown(chunk, true);
}

void GeneratorBase::ClearDontDestroyChunks(const std::vector<Chunk2i>& chunks) {
    IWorld& world = *_container->World();
    for (Chunk2i address : chunks) {
        {
            std::lock_guard lock(_lock);
            const auto kept = _dontDestroyChunks.find(address);
            // Lowers the count and goes on while others still hold the column: 2 becomes 1 and
            // stays, the next release makes it 0 and ends the hold. A column without a hold is
            // skipped.
            if (kept == _dontDestroyChunks.end() || --kept->second > 0) continue;
            _dontDestroyChunks.erase(kept);
        }
        Chunk* chunk = world.GetChunk(address);
        if (!chunk) DebugVantor::Log("ClearDontDestroyChunks pos=" + address.ToString() + " chunk == null");
        // The timer has to start before DestroyLeftovers below, which passes over chunks under
        // protection.
        if (IsStable(chunk)) chunk->StartDisposeProtectionTimer();
    }
    DestroyLeftovers();
}

void GeneratorBase::ClearDontDestroyChunksInRadius(Chunk2i chunkPos, int radius) {
    ClearDontDestroyChunks(ChunksAround(chunkPos, radius));
}

void GeneratorBase::ClearAllDontDestroyChunks() {
    std::unique_lock lock(_lock);
    std::vector<Chunk2i> kept;
    for (auto& [address, holds] : _dontDestroyChunks) {
        // A count of 1 lets the single release below end the hold, however many holders there
        // were. A hold taken after the unlock raises it to 2 and survives.
        holds = 1;
        kept.push_back(address);
    }
    // ClearDontDestroyChunks takes the same lock, so it must be free by then.
    lock.unlock();
    ClearDontDestroyChunks(kept);
}

}  // namespace Vantor::Cubora
