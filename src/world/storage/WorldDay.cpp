// From the first chunks to the last save.
#include "common/PathHelper.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/DebugVantor.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/panels/IPanels.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/ILocalizationController.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "player/ClientPlayerController.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/ScreenshotCamera.h"
#include "player/building/IBuildManager.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/types/PlayerData.h"
#include "world/generation/IGenerator.h"
#include "world/persistence/IChunkSerializer.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SaveStore.h"
#include "world/processes/EvolutionManager.h"
#include "world/processes/liquids/LavaFlowController.h"
#include "world/processes/liquids/WaterFlowController.h"
#include "world/processes/moving/IMovingManager.h"
#include "world/storage/DiffController.h"
#include "world/storage/IShowLoadingScreen.h"
#include "world/storage/World.h"

namespace Vantor::Cubora {

using Engine::Need;

namespace {

// The second half of each interval is spent copying ahead: with the counter at 100 there are 100
// ticks left and CopyAhead starts, at 199 it runs with one left, and at 200 the save is due.
constexpr int TicksBetweenSaves = 200, TicksOfCopyingAhead = 100;
// Both waits are counted from the moment the save was due, not from the last one. With moving
// blocks the save is put off while the counter stands at 200 to 299 and goes ahead at 300.
constexpr int LongestWaitForMovingBlocks = 100;  // ticks; a piston on a fast clock never rests
constexpr int LongestWaitForGuests = 6000;       // ticks; nor does a hostile game
constexpr int TicksBetweenScores = 1200;
constexpr int TicksBetweenGroupChecks = 20, MostGroupsAtOnce = 48;
constexpr Engine::Seconds UntilScreenshot{5};

// Without a localization controller the loading screen opens with an empty text.
std::string TextOf(IServiceLocator& container, UIElement text) {
    ILocalizationController* texts = container.LocalizationController();
    return texts ? texts->GetDescription(text) : "";
}

// Creatures and random ticks begin nothing while chunks are written, whatever happens.
class QuietWorld {
public:
    // Either pointer may be null; callers pass no evolution manager once evolution is disabled.
    // Holding comes before any waiting, so what still runs can only come to its end.
    QuietWorld(SpawnManagerBase* spawner, EvolutionManager* evolution) : _spawner(spawner), _evolution(evolution) {
        if (_spawner) _spawner->Hold();
        if (_evolution) _evolution->Hold();
    }
    ~QuietWorld() {
        if (_spawner) _spawner->Release();
        if (_evolution) _evolution->Release();
    }
    // A copy would release in its destructor what it had never held.
    QuietWorld(const QuietWorld&) = delete;

    // Whether what had begun before has ended.
    bool IsQuiet() const {
        // A part that is missing counts as quiet.
        return !(_evolution && _evolution->IsEvolutionInProgress()) && !(_spawner && _spawner->Executing());
    }
    // Blocks the calling thread and looks again every millisecond. CopyAhead, which runs within a
    // tick, asks IsQuiet once instead and gives up.
    void Await() const {
        while (!IsQuiet()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

private:
    SpawnManagerBase* _spawner;
    EvolutionManager* _evolution;
};

}  // namespace

// The screen is opened with the number of chunks a start requires, and OnChunkRendered later
// updates it chunk by chunk. The subscriptions made here end in OnEjectedGame.
void World::Init() {
    const WorldData& world = _container->GameData()->WorldData;
    IPanels::Current().LoadingScreen().Open({.ScreenState = LoadingScreenState::Show,
                                             .ScreenType = LoadingScreenType::RenderChunkNearPlayer,
                                             .Count = _container->Generator()->RequiredChunksCountForStart(),
                                             .Text = TextOf(*_container, UIElement::LoadingBuild),
                                             .ShowHint = world.IsNew ? HintType::FirstGeneration : HintType::Any,
                                             .CancelStrategy = CancelStrategy::StopGameSceneLoading,
                                             .RemoveBlocker = true});

    _container->EventManager()->NonSolidBlockDestroyedByWater.Add(this, &World::OnNonSolidBlockDestroyedByWater);
    _container->EngineEvents()->OnTick().Subscribe(this, &World::OnTick);
    _container->EjectedGame().Subscribe(this, &World::OnEjectedGame);
    // If TurnOffEvolution came first, no manager is ever made, so users of _evolutionManager have
    // to check for null.
    if (!_isEvolutionDisabled) _evolutionManager = std::make_unique<Cubora::EvolutionManager>(*_container);
    _liquids.push_back(std::make_unique<WaterFlowController>(*_container));
    _liquids.push_back(std::make_unique<LavaFlowController>(*_container));
    // Read before Settle is attached: Settle takes its cells out of Unsettled, and a column that
    // awoke earlier would find none.
    ReadUnsettled();
    ColumnAwoke.Add(this, &World::Settle);
    FirebaseAnalyticsController::Instance().SetWorldLoadedStartTime();
}

// --- Until the player can start

void World::OnChunkRendered(Chunk* chunk) {
    // Listeners hear of every rendered chunk, but only one near the player can bring on the start,
    // as only those are counted for it.
    OnChunkRenderer.Raise(chunk);
    const bool isNear = _container->Generator()->IsChunkInMinimalRange(PlayersColumn(), chunk->WorldPos());
    IPanels::Current().LoadingScreen().Open(
        {.ScreenState = LoadingScreenState::Update,
         .ScreenType = isNear ? LoadingScreenType::RenderChunkNearPlayer : LoadingScreenType::RenderChunk,
         .WorldPos = chunk->WorldPos()});
    if (isNear && !_isWorldBuilded) StartWhenEnoughIsRendered();
}

Chunk2i World::PlayersColumn() const {
    // Without a local player the column of a default position in the local dimension is used.
    const IPlayerController* player = _container->LocalPlayer();
    return BlockHelper::WorldToChunk2iPosition(player ? player->CurrentPosChunk() : Vector3i(), LocalDimension());
}

// Anew each time: columns leave and come again, and the player is taken elsewhere.
int World::CountOnShowAround(Chunk2i centre) {
    const IGenerator& generator = *_container->Generator();
    return int(std::ranges::count_if(GetAllChunks(), [&](const Chunk* chunk) {
        // A column that is rendered but not yet stable doesn't count.
        return chunk->IsStable() && chunk->IsRendered() && generator.IsChunkInMinimalRange(centre, chunk->WorldPos());
    }));
}

void World::StartWhenEnoughIsRendered() {
    // Runs later on the main thread. Several near chunks may queue this before the first has run,
    // so the flag is looked at again here.
    auto start = [this] {
        if (_isWorldBuilded) return;
        if (_isStartOverdue ||
            CountOnShowAround(PlayersColumn()) >= _container->Generator()->RequiredChunksCountForStart())
            WorldRendered();
    };
    ThreadProcessor::Instance().AddTask(start, Priority::MainThread);
}

// Can return without starting, for instance while the host is still awaited; callers mustn't take
// the world for built afterwards but ask IsWorldBuilded.
void World::WorldRendered() {
    const Peer2PeerManager* session = _container->Network()->Peer2PeerManager();
    if (_isWorldBuilded || (session && session->IsHostAwaited())) return;
    // Who waits no longer for the rest still needs ground to stand on.
    _isStartOverdue = Rules::LandGoesOn(*_container->GameData()) && !IsFilled(GetChunk(PlayersColumn()));
    // The flag stays set, so the next rendered near chunk tries again without the count, and only
    // the ground under the player is still asked for.
    if (_isStartOverdue) return;
    SetIsWorldBuilded(true);
    // The player may have been moved meanwhile: of the land around his first place some is never built.
    IPanels::Current().LoadingScreen().Open({.ScreenState = LoadingScreenState::Update,
                                             .ScreenType = LoadingScreenType::RenderChunkNearPlayer,
                                             .RemoveSame = true});
    // Evolution starts only here, so nothing evolves while the first land is still being put
    // together.
    if (!_isEvolutionDisabled && _evolutionManager) _evolutionManager->Start();
    const WorldData& world = _container->GameData()->WorldData;
    // The automatic picture is only for worlds without multiplayer that aren't an editors' choice.
    // The task is kept in a field so that OnGameQuit can end it while it still waits.
    if (world.MultiplayerType == MultiplayerType::None &&
        world.SharedInfo.SharingType != SharedWorldSortType::EditorsChoice)
        _autoScreenshotTask = Task([container = _container] { return TakeScreenshotSoon(container); });
}

// Once all land in view is shown as it stays, nobody has to wait for the loading screen's time to run out.
void World::UncoverFinishedLand() {
    // Runs each tick, so the simple checks come first and the walk over all chunks last.
    ILoadingScreen& screen = IPanels::Current().LoadingScreen();
    if (!_isWorldBuilded || !screen.HasFinished(LoadingScreenType::RenderChunkNearPlayer)) return;
    const std::vector<Chunk*> chunks = GetAllChunks();
    // With fewer chunks than can be in view, some land is still missing, even if all that is there
    // has been rendered.
    if (int(chunks.size()) < _container->Generator()->GetPotentiallyVisibleChunksCount()) return;
    const ThreadProcessor& tasks = ThreadProcessor::Instance();
    // Queued work of high or medium priority may still change or add land, so the screen stays for
    // now.
    if (tasks.GetTaskCount(Priority::High) + tasks.GetTaskCount(Priority::Medium) > 0) return;
    if (!_container->TemplateManager()->LoadCompleted.WasCalled()) return;  // creatures are still to come
    if (std::ranges::all_of(chunks, &Chunk::MarkedAsRendered)) screen.CloseIfFinished();
}

// Takes the world both ways. Going back to false resets the WorldBuilded signal before
// WorldDestroyed is fired, so that a later true can be announced anew.
void World::SetIsWorldBuilded(bool value) {
    _isWorldBuilded = value;
    _isStartOverdue = false;
    if (!value) {
        WorldBuilded.ResetSignalState();
        WorldDestroyed.Fire();
        return;
    }
    // exchange returns the old value and leaves false, so the loading is reported once, however
    // often the world is built again.
    if (std::exchange(_firstWorldStart, false)) {
        int count = _container->Generator()->GetPotentiallyVisibleChunksCount();
        FirebaseAnalyticsController::Instance().SendWorldLoaded(count, "Completed");
    }
    WorldBuilded.Fire();
}

Engine::Routine World::TakeScreenshotSoon(IServiceLocator* container) {
    co_yield UntilScreenshot;
    try {
        // Looked up after the wait, as the player of five seconds ago may be gone by now.
        auto player = container->LocalPlayer();
        // A missing camera or a failed picture ends as a warning in the log and disturbs nothing
        // else.
        Need(Need(player->Camera()).ScreenshotCamera()).TakeAutoScreenshot({});
    } catch (const std::exception& error) {
        DebugVantor::LogWarning(std::string("MakeAutoScreenshotRoutine got exception: ") + error.what());
    }
}

void World::TurnOffEvolution() {
    // From now on CopyAhead and SaveChunks no longer hold or wait for evolution. The manager is
    // unsubscribed but not destroyed, so pointers handed out by EvolutionManager() stay valid.
    _isEvolutionDisabled = true;
    if (_evolutionManager) _evolutionManager->Unsubscribe();
}

void World::SimulateLiquidFlow() {
    for (const auto& liquid : _liquids) liquid->SimulateLiquidsBeforeExit();
    // Written after the simulation, so that the record has what is left to move and not what has
    // just been settled.
    WriteUnsettled();
}

// --- What has still to move

// What waited at a border may go on, from either side. While friends play along, only loose blocks do: whoever let them
// fall may have gone before they landed.
void World::Settle(Chunk& awoken) {
    const GameData& game = *_container->GameData();
    const bool flows = Rules::LiquidsFlow(game);
    // With neither liquids to run nor the host's part to play, the cells stay in Unsettled
    // untouched.
    if (!flows && !Rules::IsHost(game)) return;
    // Neighbours matter only to liquids, which may have stopped on their side of the border.
    // Otherwise just the awoken column is looked at.
    std::vector<Chunk*> columns = flows ? awoken.GetNeighbors() : std::vector<Chunk*>();
    columns.push_back(&awoken);
    for (const Chunk* column : columns) {
        // Skipped before Take is called, so its cells are still there when that column awakes.
        if (!column->State().IsBiomeInited()) continue;  // its own turn comes
        // Falling blocks are checked only in the local dimension, while liquids look around in
        // any.
        const bool isHere = column->WorldPos().Dimension == LocalDimension();
        for (const Vector3iD& cell : Unsettled.Take(column->WorldPos())) {
            if (flows)
                for (const auto& liquid : _liquids) liquid->LookAround(cell);
            // The cell itself and the one above it: a loose block may rest on the cell that
            // changed.
            if (isHere)
                for (Vector3i step : {Vector3i::Zero, Vector3i::Up})
                    _container->GeneralBuildManager()->CheckFallingBlock(cell.Pos + step, false);
            // A cell is dropped only when both liquids and falling blocks have had their turn.
            // With liquids flowing but the column in another dimension, the liquids look around
            // and the cell is put back for its falling blocks.
            if (!flows || !isHere) Unsettled.Add(cell);
        }
    }
}

std::string World::UnsettledPath() const {
    return PathHelper::WorldFilePath("unsettled", "", _container->GameData()->WorldData.WorldId);
}

void World::ReadUnsettled() {
    // The form of a set with nothing read yet. Where no file exists, WriteUnsettled compares with
    // this and makes none until there is something to keep.
    _writtenUnsettled = Unsettled.Write({});
    const SaveStore& files = _container->SaveManager()->Files();
    const std::string path = UnsettledPath();
    // The bytes are remembered before they are parsed. An error is left to LogErrorsOf, so that
    // the world can go on loading.
    if (files.Has(path)) LogErrorsOf([&] { Unsettled.Read(_writtenUnsettled = files.Read(path)); });
}

// For the next commit.
void World::WriteUnsettled() {
    if (!_container->SaveManager()->SaveWorld() || !Rules::KeepsWorld(*_container->GameData())) return;
    std::vector<Vector3iD> moving;
    // Cells that the liquids are moving right now aren't in Unsettled, so they are handed to Write
    // along with it; after loading they'd stand still otherwise.
    for (const auto& liquid : _liquids) std::ranges::copy(liquid->Moving(), std::back_inserter(moving));
    std::vector<uint8_t> bytes = Unsettled.Write(moving);
    if (bytes == _writtenUnsettled) return;
    // Copied before the next statement moves the bytes away.
    _writtenUnsettled = bytes;
    _container->SaveManager()->Files().Write(UnsettledPath(), std::move(bytes));
}

// --- Each tick

void World::OnTick(int64_t tick) {
    UncoverFinishedLand();
    const GameData& game = *_container->GameData();
    // Every 1200 ticks, and not at all for a world that has been creative.
    if (tick % TicksBetweenScores == 0 && !game.WorldData.WasCreative)
        GameServices::Instance().LeaderboardController().UpdateChangedScores();
    // The check saves chunks itself on a worker. Until it is done, a tick neither starts a second
    // one nor counts towards the regular save.
    if (_isCheckingChunkGroups) return;
    // True at ticks 10, 30, 50 and so on, and only if some group waits. Such a tick is left out of
    // the count towards the save.
    if (tick % TicksBetweenGroupChecks == TicksBetweenGroupChecks / 2 && AwaitsChunks()) {
        _isCheckingChunkGroups = true;
        ThreadProcessor::Instance().AddTask([this] { CheckChunkGroups(); }, Priority::High);
    } else if (_isWorldBuilded || CountOnShowAround(PlayersColumn()) == 0) {
        // Before the world is built, this is reached only while no near column is on show. From
        // the first one until the start the counter stands still.
        CheckToSave();
    }
}

void World::CheckToSave() {
    if (!WorldSerializationEnabled) return;
    // The counter goes up within the condition, so left is at least 1 whenever CopyAhead is
    // called, which divides by it.
    if (const int left = TicksBetweenSaves - ++_ticksSinceSave; left > 0) {
        if (left <= TicksOfCopyingAhead) CopyAhead(left);
        return;
    }
    // Zero on the tick the save falls due. Returning below leaves the counter running, so each
    // put-off tick makes the save one later until the patience is used up.
    const int late = _ticksSinceSave - TicksBetweenSaves;
    if (late < LongestWaitForMovingBlocks && AreBlocksMoving()) return;
    const Peer2PeerManager* session = _container->Network()->Peer2PeerManager();
    if (late < LongestWaitForGuests && session && session->AreGuestsAwaited()) return;
    SaveNow(nullptr);
}

bool World::AreBlocksMoving() const {
    const auto moving = _container->MovingManager();
    // Without a moving manager nothing moves.
    return moving && !moving->IsIdle();
}

// A few columns a tick, so that the moment of the save is left with what changed just before it. It can wait for the
// next tick, the frame can't.
void World::CopyAhead(int ticksLeft) {
    if (!_container->SaveManager()->SaveChunks()) return;
    // A new round begins exactly at 100 ticks left, and what was copied in the last one may be
    // copied again.
    if (ticksLeft == TicksOfCopyingAhead) _copiedAhead.clear();
    const QuietWorld quiet(_container->SpawnManager(), _isEvolutionDisabled ? nullptr : _evolutionManager.get());
    // The hold ends with this scope, also on this early return.
    if (!quiet.IsQuiet()) return;
    std::vector<Chunk*> waiting = GetAllChunks();
    std::erase_if(waiting, [&](const Chunk* chunk) {
        // A column that changes again after its copy isn't copied a second time in the round; it
        // is left to the save.
        return !chunk->IsChanged() || !chunk->CanBeSaved() || _copiedAhead.contains(chunk->WorldPos());
    });
    // Rounded up, so that the rest is spread evenly and nothing is over at the end: 250 columns
    // with 100 ticks left make 349 / 100 = 3 now, and with one tick left all that wait are taken.
    waiting.resize((waiting.size() + size_t(ticksLeft) - 1) / size_t(ticksLeft));
    for (Chunk* chunk : waiting) {
        _copiedAhead.insert(chunk->WorldPos());
        chunk->SaveMe(false);
    }
}

void World::SavePlayers() {
    for (INetworkPlayer* player : Need(_container->Network()->PlayerManager()).GetPlayers()) player->SavePlayer();
}

void World::SaveNow(std::shared_ptr<ThreadTask> onComplete) {
    // The regular save waits for moving blocks, but a direct call, or a wait that ran too long,
    // gets here while they still move. The hook is raised before anything is gathered for the
    // record.
    if (AreBlocksMoving()) SettleHook.Raise();
    _ticksSinceSave = 0;
    GameData& game = *_container->GameData();
    // Changed before the record is serialized, so that the next loading doesn't take the world for
    // a new one.
    game.WorldData.IsNew = false;
    SavePlayers();
    // Has to precede SerializeWorld, so that the file goes with this save and not with the next.
    WriteUnsettled();
    // No handler is passed, unlike in SaveWorld. OnWorldSerializationCompleted ends in SaveNow, so
    // a handler here would make the two call each other without end.
    _container->SaveManager()->SerializeWorld(*_container, game, nullptr, std::move(onComplete), false);
}

void World::SaveSoon() {
    // max keeps a save that is already late from being set back. From 40 the counter goes to 200,
    // and the next tick that reaches CheckToSave makes it 201, one late, so only moving blocks or
    // awaited guests can still delay it.
    _ticksSinceSave = std::max(_ticksSinceSave, TicksBetweenSaves);
}

// --- Full saves

void World::SaveWorld(std::shared_ptr<ThreadTask> onComplete) {
    // Stopped for good, not merely held as in the regular saves.
    if (SpawnManagerBase* spawner = _container->SpawnManager()) spawner->Stop();
    GameData& game = *_container->GameData();
    game.WorldData.IsNew = false;
    PreSaveHook.Raise();
    // Also writes the unsettled cells, so there is no separate call for them as in SaveNow.
    SimulateLiquidFlow();
    SavePlayers();
    // Passing this as the handler leads on to OnWorldSerializationCompleted, which saves the
    // chunks.
    _container->SaveManager()->SerializeWorld(*_container, game, this, std::move(onComplete), false);
}

void World::OnWorldSerializationCompleted(std::shared_ptr<ThreadTask> nextTask) {
    // Hundreds of files: on the main thread the window would stand still.
    auto save = [this, nextTask = std::move(nextTask)] {
        // Gives null for a null task as well as for one without this interface; either way the
        // chunks are saved with no loading screen.
        auto* screen = dynamic_cast<IShowLoadingScreen*>(nextTask.get());
        SaveAllChunks({.Forced = true, .ShowLoadingScreen = screen && screen->ShowLoadingScreen()});
        // They are newer than the record, so they go with the next one. The last comes when the chunks have left.
        if (nextTask) ScheduleToMainThread([this, nextTask] { SaveNow(nextTask); });
    };
    // nextTask is owned by the queued work from here on, so it lives until the last SaveNow has
    // received it.
    ThreadProcessor::Instance().AddTask(std::move(save), Priority::High);
}

// An empty result has several meanings: nothing had changed, the one chunk asked for isn't there,
// chunk saving is off, or an error was logged.
std::vector<ChunkSaveResult> World::SaveAllChunks(SaveMode mode) {
    try {
        if (mode.Only) {
            Chunk* one = GetChunk(*mode.Only);
            return one ? SaveChunks({one}, mode) : std::vector<ChunkSaveResult>();
        }
        std::vector<Chunk*> chunks = GetAllChunks(), leaving = GetLeavingChunks();  // in this order, lest one slip by
        // A chunk that begins to leave between the two look-ups may stand in the list twice.
        chunks.insert(chunks.end(), leaving.begin(), leaving.end());
        return SaveChunks(chunks, mode);
    } catch (const std::exception&) {
        DebugVantor::LogException();
        return {};
    }
}

std::vector<ChunkSaveResult> World::SaveChunks(const std::vector<Chunk*>& chunks, SaveMode mode) {
    std::vector<ChunkSaveResult> results;
    if (!_container->SaveManager()->SaveChunks()) return results;
    const QuietWorld quiet(_container->SpawnManager(), _isEvolutionDisabled ? nullptr : _evolutionManager.get());
    // Waits on the calling thread for whatever had begun; the hold then lasts until the function
    // returns, so the chunks aren't altered by creatures or random ticks between one write and the
    // next.
    quiet.Await();
    ILoadingScreen& screen = IPanels::Current().LoadingScreen();
    // With no chunks the screen stays closed, as no Advance would follow to finish it.
    if (mode.ShowLoadingScreen && !chunks.empty()) {
        screen.Open({.ScreenState = LoadingScreenState::Show,
                     .ScreenType = LoadingScreenType::SaveChunk,
                     .Count = int(chunks.size()),
                     .Text = TextOf(*_container, UIElement::LoadingSave),
                     .ShowHint = HintType::Any});
    }
    for (Chunk* chunk : chunks) {
        // One that a worker is writing just now looks unchanged; SaveMe waits for it, so it belongs to this moment.
        if (chunk->CanBeSaved())
            if (const auto result = chunk->SaveMe(mode.Forced); result != ChunkSaveResult::NotChanged)
                results.push_back(result);
        // Each announced chunk is reported, or the screen would never close.
        if (mode.ShowLoadingScreen)
            ThreadProcessor::Instance().AddTask([&screen] { screen.Advance(LoadingScreenType::SaveChunk); },
                                                Priority::MainThread);
    }
    // Chunks that were unchanged or couldn't be saved have no entry, so results can't be matched
    // to chunks by index.
    return results;
}

// --- Chunks for the players of a hosted world

void World::WaitForChunksRendered(const ChunkGroup& group) {
    {
        // The inner scope lets go of the lock before BeginGroups takes it again; holding it on
        // would be a deadlock.
        std::lock_guard lock(_chunkGroupsLock);
        _chunkGroups.push_back(group);
    }
    BeginGroups();
}

// A guest asks for all that he sees at once, and so much would stay in memory.
void World::BeginGroups() {
    std::lock_guard lock(_chunkGroupsLock);
    // The list of chunks doubles as the mark. If the generator returned none, the group would
    // count as not begun and be tried again.
    const auto isBegun = [](const ChunkGroup& group) { return !group.Chunks.empty(); };
    auto begun = std::ranges::count_if(_chunkGroups, isBegun);
    for (ChunkGroup& group : _chunkGroups) {
        if (isBegun(group)) continue;
        // With 46 groups begun and four waiting, two more begin and the third finds 48 and ends
        // the loop. Older groups stand first in the list and so get their turn first.
        if (begun++ >= MostGroupsAtOnce) return;
        // The generator keeps these chunks until CheckChunkGroups hands them to
        // ClearDontDestroyChunks, so a begun group mustn't be dropped from the list without that.
        group.Chunks = _container->Generator()->BuildOrKeepChunksInRadius(group.Center, 1);
    }
}

bool World::AwaitsChunks() {
    std::lock_guard lock(_chunkGroupsLock);
    return !_chunkGroups.empty();
}

// Who has left waits no more, nor does anybody when the world is closed to others.
void World::CheckChunkGroups() {
    const bool isOpen = Rules::IsHost(*_container->GameData());
    std::vector<ChunkGroup> waiting;
    {
        std::lock_guard lock(_chunkGroupsLock);
        // Swapped out so that the lock is free during the saving and sending below; new requests
        // gather meanwhile in the emptied list.
        waiting.swap(_chunkGroups);
    }
    std::vector<Chunk2i> released;
    std::vector<ChunkGroup> unready;
    for (ChunkGroup& group : waiting) {
        const bool isAwaited = isOpen && group.ChunkEventController->IsAwaited(group.ConnectionId, group.Center);
        // A group nobody waits for counts as ready, which releases its chunks without sending
        // anything.
        bool isReady = !isAwaited;
        try {
            // If this throws, isReady is still false and the group is tried again at a later
            // check.
            isReady = isReady || IsReadyToSend(group);
            if (isReady && isAwaited) group.ChunkEventController->SendChunk(group.ConnectionId, group.Center, true, {});
        } catch (...) {
            DebugVantor::LogException();
        }
        if (isReady)
            released.insert(released.end(), group.Chunks.begin(), group.Chunks.end());
        else
            unready.push_back(std::move(group));
    }
    {
        std::lock_guard lock(_chunkGroupsLock);
        // Put back in front of those that came in meanwhile, so that the order of asking is kept.
        _chunkGroups.insert(_chunkGroups.begin(), unready.begin(), unready.end());
    }
    if (!released.empty()) _container->Generator()->ClearDontDestroyChunks(released);
    // The unready groups are back in the list by now, so the count is right, and places that have
    // come free go to groups that haven't begun.
    BeginGroups();
    // Has to come last: once it is false, the next tick may queue another check.
    _isCheckingChunkGroups = false;
}

bool World::IsReadyToSend(const ChunkGroup& group) {
    Chunk* centre = GetChunk(group.Center);
    // Not yet begun groups end here too, as their list is empty; without this the loop below would
    // pass them at once.
    if (!centre || group.Chunks.empty() || centre->BiomeInitedCounter != Chunk::CompleteBiome) return false;
    for (Chunk2i address : group.Chunks) {
        const Chunk* chunk = GetChunk(address);
        // The neighbours have to be finished as well, not only the centre that is sent.
        if (!IsStable(chunk) || !chunk->MarkedAsRendered()) return false;
    }
    ISaveManager& saver = *_container->SaveManager();
    SaveChunks({centre}, {.Forced = true});
    // Asked of the serializer because SaveChunks may return without having written, such as when
    // saving is off or the chunk can't be saved just now. On false the group keeps waiting.
    if (saver.ChunkSerializer().IsSaved(group.Center)) return true;
    DebugVantor::LogError("Chunk " + group.Center.ToString() + " not saved");
    return false;
}

// --- Leaving

void World::OnGameQuit() {
    // The task may still be in its five seconds of waiting and would otherwise take its picture
    // during the exit.
    _autoScreenshotTask.Dispose();
    // The cast gives null for a missing player or one of another kind, and then there is no
    // control to release.
    if (auto* player = dynamic_cast<ClientPlayerController*>(_container->LocalPlayer().Get()))
        player->ReleaseControll();
}

void World::OnEjectedGame() {
    // Ends what this object listens to; the Clear calls below cut the other direction, those who
    // listen to it.
    DropSubscriptions();
    BlockChanged.Clear();
    LiquidBlockChanged.Clear();
    WorldBuilded.Clear();
    WorldDestroyed.Clear();
}

}  // namespace Vantor::Cubora
