/*
 * Keeps the table of loaded columns and takes each through its life: reserved with a null,
 * registered once its data stands, marked as leaving, and forgotten behind its last save. Lookups
 * share the table's lock and changes to it take the lock alone. Cell queries go from a world
 * position to a chunk and a place in it. Writes go to the chunks, after which subscribers hear of
 * them through queued tasks, on a worker for common changes and on the main thread for liquids.
 */
#include "world/storage/World.h"

#include "common/Utils.h"
#include "common/pools/PoolBase.h"
#include "common/pools/Pooled.h"
#include "environment/ISoundManager.h"
#include "frame/events/EventManager.h"
#include "frame/panels/IPanels.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "frame/texts/ILocalizationController.h"
#include "network/p2p/FromOthers.h"
#include "player/IClientPlayerController.h"
#include "player/building/IBuildManager.h"
#include "redstone/IRedstoneManager.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/GeneratorBase.h"
#include "world/generation/OvalHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/processes/EvolutionManager.h"
#include "world/processes/liquids/BaseLiquid.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

using Engine::Need;

namespace {

constexpr int ProtectedRadius = 6;  // around spawn points, in blocks

// Tells the subscribers of a change on a worker. Nobody has to hear of a column that left meanwhile.
class RaiseBlockChangedTask : public ThreadTask {
public:
    IWorld* World = nullptr;
    Pooled<Cubora::Chunk> Chunk;
    std::vector<Vector3i> Positions;
    std::vector<BlockData> OldData, NewData;
    bool IsFromOthers = false;

    void Execute() override {
        const FromOthers scope(IsFromOthers);
        if (Cubora::Chunk* chunk = Chunk.Get()) World->BlockChanged.Fire(chunk, Positions, OldData, NewData);
    }

protected:
    void OnDispose() override {
        // Task objects come from a pool, so the handle and the lists are emptied before the next
        // use.
        Chunk = nullptr;
        Positions.clear();
        OldData.clear();
        NewData.clear();
    }
};

}  // namespace

World::World(IServiceLocator* container) : _container(container) {}
World::~World() {
    DropSubscriptions();
    _autoScreenshotTask.Dispose();
    // Whoever leaves a world ends its chunks before. A program that stops in mid-play hasn't.
    for (const auto& [address, chunk] : _chunks)
        if (chunk) _container->PoolManager()->Chunks()->Put(chunk);
}

// --- The table of chunks

Chunk* World::GetChunk(Chunk2i worldPos) {
    // A null means either that the column is unknown or that it is only reserved; Reserve is what
    // tells the two apart. A leaving chunk is still found until Unregister. The lock covers the
    // lookup only and doesn't hold the chunk for the caller afterwards.
    std::shared_lock lock(_chunksLock);
    auto found = _chunks.find(worldPos);
    return found == _chunks.end() ? nullptr : found->second;
}

// One that no chunk has, while there is no local player.
int16_t World::LocalDimension() const {
    IPlayerController* player = _container->LocalPlayer();
    PlayerData* data = player ? player->PlayerData() : nullptr;
    return data ? int16_t(data->DimensionType) : INT16_MIN;
}

Chunk* World::GetChunk(Vector2i worldPos) {
    // An address without a dimension means the one the local player is in.
    return GetChunk(Chunk2i(worldPos, LocalDimension()));
}
Chunk* World::GetChunk(Vector3i worldPos) {
    return GetChunk(BlockHelper::WorldToChunkPosition(worldPos));
}

// A snapshot, so that the caller can walk it without the lock. Columns that are only reserved are
// left out.
std::vector<Chunk*> World::GetAllChunks() {
    std::shared_lock lock(_chunksLock);
    std::vector<Chunk*> chunks;
    for (auto& [address, chunk] : _chunks)
        if (chunk) chunks.push_back(chunk);
    return chunks;
}

// Those whose last save may be still to come.
std::vector<Chunk*> World::GetLeavingChunks() {
    std::shared_lock lock(_chunksLock);
    std::vector<Chunk*> chunks;
    for (auto& [address, chunk] : _leaving) chunks.push_back(chunk);
    return chunks;
}

// DestroyAllChunk relies on this being a copy, since the table changes while it goes through the
// addresses.
std::vector<Chunk2i> World::GetAllChunksPos() {
    std::shared_lock lock(_chunksLock);
    std::vector<Chunk2i> addresses;
    for (auto& [address, chunk] : _chunks)
        if (chunk) addresses.push_back(address);
    return addresses;
}

float World::LoadedChunksRatio() {
    int side = _container->GameSettings()->RenderDistance();
    // With a render distance of 10 the full count is 100 columns, so 50 loaded ones give 0.5. More
    // than the full count is still 1.
    return std::min(1.0f, float(GetAllChunksCount()) / float(side * side));
}

// --- Making and destroying chunks

// A column belongs to whoever enters it first: a null stands for the chunk until it is ready, and while it leaves.
bool World::Reserve(Chunk2i address) {
    std::unique_lock lock(_chunksLock);
    // Looking and claiming are one step under the lock: of two threads that want the same column,
    // just one gets true.
    return _chunks.try_emplace(address, nullptr).second;
}

void World::Register(Chunk2i address, Chunk* chunk) {
    std::unique_lock lock(_chunksLock);
    // Meant for an address that the caller has reserved. A second call for the same column would
    // count it twice.
    _chunks[address] = chunk;
    _chunksCount++;
}

// Null when there is none, or when somebody else sends it away already.
Chunk* World::BeginLeaving(Chunk2i address) {
    std::unique_lock lock(_chunksLock);
    auto found = _chunks.find(address);
    const bool isHere = found != _chunks.end() && found->second;
    // Only the first call gets into _leaving and receives the chunk, so a column that is sent away
    // twice is disposed of once. The chunk stays in the table for now.
    return isHere && _leaving.emplace(address, found->second).second ? found->second : nullptr;
}

void World::Unregister(Chunk2i address) {
    std::unique_lock lock(_chunksLock);
    // The address stays with a null, so Reserve goes on refusing the column until Forget. The
    // count drops only if a chunk was there.
    if (std::exchange(_chunks[address], nullptr)) _chunksCount--;
}

// Frees a column that has no chunk.
void World::Forget(Chunk2i address) {
    std::unique_lock lock(_chunksLock);
    _leaving.erase(address);
    auto found = _chunks.find(address);
    // A registered chunk keeps its place; only an empty reservation is erased.
    if (found != _chunks.end() && !found->second) _chunks.erase(found);
}

// Makes a column from generated heights, unless a file for it exists by now; then the file wins
// and the heights are dropped.
void World::CreateChunk(Chunk2i chunkPos, const Chunk::Heights& heightMap) {
    // A column that left just now may have been written after the generator had looked for its file.
    if (_container->SaveManager()->IsChunkSaved(chunkPos)) {
        CreateChunk(chunkPos, false);
        return;
    }
    if (!Reserve(chunkPos)) return;
    Chunk* chunk = nullptr;
    try {
        chunk = &Need(_container->PoolManager()->GetChunk());
        // Subscribed before the data is filled in, so that an event raised during InitializeData
        // or Init is heard.
        chunk->BiomeInited.Add(this, &World::OnBiomeInited);
        chunk->InitializeData(heightMap);
        chunk->Init(chunkPos);
    } catch (...) {
        // A null left behind would keep the column closed to later attempts.
        Forget(chunkPos);
        throw;
    }
    // From here GetChunk answers with the chunk. The neighbours are dealt with after this, in both
    // directions: the chunk looks at them, then they are told of it.
    Register(chunkPos, chunk);
    chunk->ChunkRendered.Add(this, &World::OnChunkRendered);
    chunk->CheckNeighborsAndGenerateBiomeOval(Vector2i::Undefined);
    chunk->NotifyNeighborsBiomeOval(chunkPos.Pos);
}

// Lists the kind of each cell by its index, to be compared after the file has overwritten the
// chunk.
static std::vector<ItemId> KindsOf(const Chunk& chunk) {
    std::vector<ItemId> kinds(Chunk::BLOCKS_COUNT);
    for (int i = 0; i < Chunk::BLOCKS_COUNT; ++i) kinds[size_t(i)] = chunk.GetBlockUnsafe(i).InnerItemId();
    return kinds;
}

// A torch that is gone would leave its flame. What stays follows its cell.
static void FollowCells(const std::vector<ItemId>& former, const Chunk& chunk, ITileEntityManager& tiles) {
    // Visits only cells whose former kind had a manager. With an empty list, as for a new column,
    // nothing happens.
    const Chunk2i column = chunk.WorldPos();
    for (int i = 0; i < int(former.size()); ++i) {
        IBaseTileEntityManager* manager = tiles.GetTileEntityManager(former[size_t(i)]);
        if (!manager) continue;
        const BlockData now = chunk.GetBlockUnsafe(i);
        const Vector3i place = Utils::ToV3i(i) + column.Pos;
        // Managers are compared, not kinds: a block that became another kind under the same
        // manager keeps its entity and gets the new data, while any other change removes the
        // entity.
        if (manager == tiles.GetTileEntityManager(now.InnerItemId()))
            manager->UpdateTileEntityData({place, column.Dimension}, now);
        else
            manager->UnregisterEntity({place, column.Dimension});
    }
}

// Fills a column from its file. With isOverride a chunk that stands already is read anew in place;
// without it a taken column is left alone. True means that the file was read. If there was nothing
// to load, the generator is asked for the column and the answer is false.
bool World::CreateChunk(Chunk2i chunkPos, bool isOverride) {
    ISaveManager& saver = *_container->SaveManager();
    bool isNew = Reserve(chunkPos);
    if (!isNew && !isOverride) return false;
    Chunk* chunk = isNew ? nullptr : GetChunk(chunkPos);
    // Somebody else is still making this column, or it is on its way out, so there is nothing to
    // override.
    if (!isNew && !chunk) return false;
    auto giveUp = [&] {
        // An overridden chunk belongs to the table and stays; only what this call reserved and
        // took from the pool is given back.
        if (!isNew) return;
        Forget(chunkPos);
        if (chunk) _container->PoolManager()->Put(chunk);
    };
    bool isLoaded = false;
    // Has to be read before DeserializeChunk replaces the blocks.
    const auto former = isNew ? std::vector<ItemId>() : KindsOf(*chunk);
    try {
        if (isNew) {
            chunk = &Need(_container->PoolManager()->GetChunk());
            chunk->Init(chunkPos);
        }
        isLoaded = saver.DeserializeChunk(*chunk);
    } catch (...) {
        giveUp();
        throw;
    }
    if (!isLoaded) {
        // The reservation has to go before new land is requested, because the CreateChunk that
        // takes heights turns back at a column that is taken.
        giveUp();
        _container->Generator()->CreateChunkRequest(chunkPos.Pos.x, chunkPos.Pos.z, chunkPos.Dimension);
        return false;
    }
    if (ITileEntityManager* tiles = _container->TileEntityManager()) FollowCells(former, *chunk, *tiles);
    // An overridden chunk is in the table and counted already, so only its mesh is renewed below.
    if (isNew) {
        Register(chunkPos, chunk);
        chunk->CheckNeighborsAndGenerateBiomeOval(Vector2i::Undefined);
        chunk->NotifyNeighborsBiomeOval(chunkPos.Pos);
    }
    chunk->CheckNeighborsAndUpdateMeshOval(Vector2i::Undefined);
    chunk->NotifyNeighborsMeshOval(chunkPos.Pos);
    // One that is rendered already calls back at once.
    chunk->ChunkRendered.Remove(this, &World::OnChunkRendered);
    // An overridden chunk may still carry the subscription from its first load. Taking it off
    // before adding it keeps the handler from being called twice.
    chunk->ChunkRendered.Add(this, &World::OnChunkRendered);
    Awaken(chunkPos);
    return true;
}

void World::DestroyChunk(Chunk2i worldPos) {
    Chunk* chunk = BeginLeaving(worldPos);
    if (!chunk) return;
    // Taken off before Dispose, so that a chunk on its way out no longer reports to the world.
    chunk->ChunkRendered.Remove(this, &World::OnChunkRendered);
    chunk->BiomeInited.Remove(this, &World::OnBiomeInited);
    // The callback swaps the chunk for a null. Between that and Forget the column can be neither
    // found nor reserved.
    chunk->Dispose([this, worldPos] { Unregister(worldPos); });
    // Behind its last save in the same queue: until then the file is older than the column.
    ThreadProcessor::Instance().AddTask([this, worldPos] { Forget(worldPos); }, Priority::High);
}

static void ShowProgress(LoadingScreenType step, int count, const std::string& text) {
    IPanels::Current().LoadingScreen().Open({.ScreenState = LoadingScreenState::Show,
                                             .ScreenType = step,
                                             .Count = count,
                                             .Text = text,
                                             .ShowHint = HintType::Any});
}

// Given a player's position, sends away the columns far from it and keeps the world running if
// enough land is left. Without one it sends away all and marks the world as not built. Returns how
// many columns were on the list.
int World::DestroyAllChunk(std::optional<Chunk2i> playerPos) {
    if (!_isEvolutionDisabled && _evolutionManager) _evolutionManager->Unsubscribe();
    // Falling blocks need their columns to land in.
    if (playerPos && ThreadProcessor::IsInMainThread()) PreSaveHook.Raise();
    IGenerator& generator = *_container->Generator();
    // Building stops before the list is drawn up.
    generator.AbortBuild();
    IPlayerController* player = _container->LocalPlayer();
    const std::vector<Chunk2i> leaving = playerPos ? ColumnsFarFrom(*playerPos) : GetAllChunksPos();

    ThreadProcessor::Instance().AddTask([] { IPanels::Current().LoadingScreen().Advance(LoadingScreenType::Blocker); },
                                        Priority::MainThread);
    ILocalizationController* texts = _container->LocalizationController();
    const UIElement step = playerPos ? UIElement::LoadingBuild : UIElement::LoadingSave;
    const std::string text = texts ? texts->GetDescription(step) : "";
    const bool isMinigame = Utils::IsMinigameWorld(_container->GameData()->WorldData.MultiplayerType);
    if (!leaving.empty()) ShowProgress(LoadingScreenType::DestroyChunk, int(leaving.size()), isMinigame ? "" : text);
    for (Chunk2i address : leaving) DestroyChunk(address);

    if (!playerPos) {
        SetIsWorldBuilded(false);
        return int(leaving.size());
    }
    // What is left may all lie to one side.
    const int missing = generator.RequiredChunksCountForStart() - CountOnShowAround(*playerPos);
    // If 25 columns are required and 20 show around the player, 5 are missing and the loading
    // screen stays up for them. With none missing and no portal being entered, the world counts as
    // built throughout.
    if (missing > 0 || Need(player).IsEnteringPortal()) {
        SetIsWorldBuilded(false);
        ShowProgress(LoadingScreenType::RenderChunkNearPlayer, missing, text);
        // The land behind a portal may stand already: it follows the player while the world he leaves is being saved.
        StartWhenEnoughIsRendered();
    }
    return int(leaving.size());
}

// Without those that are kept for players elsewhere.
std::vector<Chunk2i> World::ColumnsFarFrom(Chunk2i playerPos) {
    const float sideSize = float(_container->LocalPlayer()->SideSize());
    // A generator of another type yields null here, and then distance alone decides.
    const auto* keeper = dynamic_cast<const GeneratorBase*>(_container->Generator().Get());
    std::vector<Chunk2i> columns = GetAllChunksPos();
    std::erase_if(columns, [&](Chunk2i address) {
        // Erases what is near or kept, so what remains is both far and not needed by others.
        return !OvalHelper::GreaterThen(playerPos, address, sideSize) || (keeper && keeper->IsKept(address));
    });
    return columns;
}

// Takes the address along instead of the chunk and looks it up again on the main thread, since the
// column may have left or been replaced by then. One that is unstable or has no biome yet is
// passed over.
void World::Awaken(Chunk2i address) {
    auto tell = [this, address] {
        Chunk* chunk = GetChunk(address);
        if (IsStable(chunk) && chunk->State().IsBiomeInited()) ColumnAwoke.Raise(*chunk);
    };
    ThreadProcessor::Instance().AddTask(tell, Priority::MainThread);
}

void World::AwakenAll() {
    for (Chunk2i address : GetAllChunksPos()) Awaken(address);
}

void World::OnBiomeInited(Chunk* chunk) {
    // Each chunk is heard once: the handler takes itself off before it passes the event on.
    chunk->BiomeInited.Remove(this, &World::OnBiomeInited);
    BiomeInited.Raise(chunk);
}

// --- Cells

BlockDataPosition World::GetBlockDataPosition(Vector3i position, bool fillPositions) {
    Chunk* chunk = GetChunk(position);
    if (!IsStable(chunk)) chunk = nullptr;
    // An unstable chunk is treated like a missing one. With fillPositions the caller still gets
    // the position, with a null chunk; otherwise the answer is empty.
    if (!chunk && !fillPositions) return {};
    return {position, chunk, BlockHelper::WorldToBlockArrayPos(position)};
}

BlockDataPosition World::GetBlockDataPosition(Chunk* chunk, Vector3i localPos) {
    if (!chunk) return {};
    // Worked out first, because the loops below change both the chunk and the local position.
    Vector3i worldPos = localPos + chunk->WorldPos().Pos;
    if (localPos.y < 0 || localPos.y >= Chunk::SIZE_Y) return {worldPos, nullptr, {}};
    // Goes from neighbour to neighbour until the place lies within 0 to 15: x = -3 becomes 13 in
    // the left chunk, and x = 20 becomes 4 in the right one. A missing neighbour ends the walk
    // with a null chunk.
    for (; chunk && localPos.x < 0; localPos.x += 16) chunk = chunk->LeftNeighbor();
    for (; chunk && localPos.x > 15; localPos.x -= 16) chunk = chunk->RightNeighbor();
    for (; chunk && localPos.z < 0; localPos.z += 16) chunk = chunk->BackNeighbor();
    for (; chunk && localPos.z > 15; localPos.z -= 16) chunk = chunk->ForwardNeighbor();
    return {worldPos, chunk, chunk ? localPos : Vector3i()};
}

BlockData World::GetBlockData(Vector3i position) {
    BlockDataPosition found = GetBlockDataPosition(position, false);
    // Void stands for land that isn't loaded or isn't stable.
    return found.Chunk ? found.Chunk->GetBlock(found.InChunkPos) : BlockDatas::VoidBlock;
}

void World::SetBlock(Vector3i worldPos, const BlockData& data, CellWrite how) {
    // Expects a loaded chunk, and unlike the reads doesn't ask whether it is stable.
    Need(GetChunk(worldPos)).SetBlock(BlockHelper::WorldToBlockArrayPos(worldPos), data, how);
}

std::array<BlockDataPosition, 4> World::GetBlocksAroundCurrent(Vector3i worldPos) {
    // The answers keep this order, and a side that isn't loaded gives an empty entry instead of
    // being left out.
    auto at = [&](Vector3i step) { return GetBlockDataPosition(worldPos + step, false); };
    return {at(Vector3i::Right), at(Vector3i::Left), at(Vector3i::Back), at(Vector3i::Forward)};
}

bool World::CanChangeBlock(Vector3i worldPos) {
    const WorldData& world = _container->GameData()->WorldData;
    if (world.MultiplayerType == MultiplayerType::None) return true;
    BlockDataPosition found = GetBlockDataPosition(worldPos, false);
    // Spawn points are guarded in this one dimension only. A column that isn't loaded doesn't
    // forbid anything either.
    if (!found.Chunk || found.Chunk->WorldPos().Dimension != int16_t(DimensionType::Upper)) return true;
    auto isNear = [&](Vector3i spawn) {
        // A square whatever the height: around a spawn at x = 100, the cells from 94 to 106 are
        // guarded and 107 is free.
        return std::abs(worldPos.x - spawn.x) <= ProtectedRadius && std::abs(worldPos.z - spawn.z) <= ProtectedRadius;
    };
    if (isNear(world.WorldSpawnPosition)) return false;
    // The spawn points of teams count in minigames only.
    return !Utils::IsMinigameWorld(world.MultiplayerType) ||
           std::none_of(world.TeamSpawnPoints.begin(), world.TeamSpawnPoints.end(),
                        [&](auto& team) { return isNear(team.second); });
}

// --- Changes

void World::RiseOnBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                               std::vector<BlockData> newData, ChangeNotice notice) {
    if (!chunk) return;
    // Only changes marked as considered go into the world's count, one for each position.
    if (notice.Considered) _container->GameData()->WorldData.ChangedBlocksCount += int64_t(worldBlockPos.size());
    auto* task = ThreadTaskPool<RaiseBlockChangedTask>::Get(Priority::High);
    task->World = this;
    task->Chunk = chunk;
    task->Positions = std::move(worldBlockPos);
    task->OldData = std::move(oldData);
    task->NewData = std::move(newData);
    // Read here on the thread that made the change; the task sets it up again around the
    // subscribers' calls on its worker.
    task->IsFromOthers = FromOthers::Now();
    ThreadProcessor::Instance().AddTask(task);
}

void World::RiseOnLiquidBlockChanged(Chunk* chunk, std::vector<Vector3i> worldBlockPos, std::vector<BlockData> oldData,
                                     std::vector<BlockData> newData) {
    // Owns the lists and a handle on the chunk, as it runs after this call has returned. If the
    // handle gives null by then, nobody is told.
    auto raise = [this, column = Pooled(chunk), positions = std::move(worldBlockPos), oldData = std::move(oldData),
                  newData = std::move(newData)] {
        if (Chunk* chunk = column.Get()) LiquidBlockChanged.Fire(chunk, positions, oldData, newData);
    };
    ThreadProcessor::Instance().AddTask(std::move(raise), Priority::MainThread);
}

// Announces a batch without writing any block. The lists are copied for each chunk, and the batch
// stays as it was.
bool World::RaiseUpdatedBlockEvents(const EvolvedBlocks& updated) {
    if (!updated.Success) return false;
    for (Chunk* chunk : updated.Chunks) {
        if (const UpdatedBlocks* blocks = updated.BlocksOf(*chunk))
            RiseOnBlockChanged(chunk, blocks->WorldPositions, blocks->OldBlocks, blocks->NewBlocks);
    }
    return true;
}

bool World::UpdateBlockWithRender(const EvolvedBlocks& updated, BatchWrite how) {
    if (!updated.Success || updated.Chunks.empty()) return false;
    auto forStableChunks = [&](auto action) {
        for (Chunk* chunk : updated.Chunks) {
            const UpdatedBlocks* blocks = updated.BlocksOf(*chunk);
            // Asked anew in each pass, so a chunk that stops being stable between them is written
            // but not announced.
            if (chunk->IsStable() && blocks) action(*chunk, *blocks);
        }
    };
    Chunk::UpdateBuffer buffer(*_container);
    forStableChunks([&](Chunk& chunk, const UpdatedBlocks& blocks) {
        buffer.SetBlock(chunk, blocks.WorldPositions, blocks.NewBlocks, true);
    });
    // The whole batch is written before anyone hears of it, so subscribers don't meet it half done
    // across chunks.
    buffer.Flush();
    if (how.Announce)
        forStableChunks([&](Chunk& chunk, const UpdatedBlocks& blocks) {
            RiseOnBlockChanged(&chunk, blocks.WorldPositions, blocks.OldBlocks, blocks.NewBlocks,
                               {.Considered = how.Considered});
        });
    return true;
}

void World::Apply(const UpdatedBlocks& changes) {
    EvolvedBlocks batch;
    // The three lists run in parallel: entry i of each belongs to the same cell. The batch sorts
    // them by chunk for the write.
    for (size_t i = 0; i < changes.WorldPositions.size(); i++) {
        Vector3i position = changes.WorldPositions[i];
        IWorld::AddUpdatedBlock(batch, GetChunk(position), position, changes.OldBlocks[i], changes.NewBlocks[i]);
    }
    UpdateBlockWithRender(batch);
}

void World::PressPressurePlate(Vector3i worldPos, uint8_t activationPower) {
    _container->SoundsManager()->PlayRedstoneMechanismSound(GetBlockData(worldPos).ItemId(), Utils::ToV3(worldPos),
                                                            activationPower != 0);
    // Redstone gets the power itself, while the sound above only learns whether it is 0.
    _container->RedstoneManager()->Activate(worldPos, activationPower);
}

void World::OnNonSolidBlockDestroyedByWater(Vector3i worldPos, const BlockData& oldBlock, bool drop) {
    BlockDataPosition position = GetBlockDataPosition(worldPos, false);
    if (!position.Chunk) return;
    // Takes position and block by value, as the task runs on the main thread after the caller's
    // references may be gone.
    auto destroy = [this, position, oldBlock, drop] {
        EvolvedBlocks announcedByLiquid;
        // The cell isn't set to air here, and the batch that is filled in goes no further, so this
        // call raises no change of its own from it.
        _container->GeneralBuildManager()->ProcessDestroy(position, oldBlock, nullptr, announcedByLiquid,
                                                          {.setAir = false, .drop = drop});
    };
    ThreadProcessor::Instance().AddTask(destroy, Priority::MainThread);
}

}  // namespace Vantor::Cubora
