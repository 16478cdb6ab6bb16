/*
 * Turns block changes, activations and arriving columns into circuits that move on once every two
 * game ticks. News from outside is put in an inbox under a lock of its own. A queued task later
 * swaps the inbox out, brings the components up to date, runs the due jobs, leads the components
 * through fixed phases and then hands out the written cells and the main thread's actions. The
 * components have a second lock, and where both are needed it is taken before the inbox's.
 */
#include "redstone/RedstoneManager.h"

#include <algorithm>
#include "common/Utils.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "redstone/ObserverManager.h"
#include "redstone/PressurePlateManager.h"
#include "redstone/RedstoneSet.h"
#include "redstone/TripwireHookManager.h"
#include "redstone/components/PowerSources.h"
#include "shared/util/Utils.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/processes/ShowWrittenCells.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Game tick 10 is signal tick 5, and game tick 11 does nothing.
constexpr int GameTicksInSignalTick = 2;
// A circuit that is too much for the device runs slower instead of piling up work.
constexpr int MostQueuedSignalTicks = 10;

// A host's circuits only rest, and go on when he closes his world.
bool HasNoCircuits(const IServiceLocator* container) {
    // Asked once, in the constructor. A host whose circuits don't run still gets a working
    // manager, which is why OnTick and Activate ask the rule again each time.
    return !container || (!Rules::CircuitsRun(*container->GameData()) && !Rules::IsHost(*container->GameData()));
}

// False for what the circuit itself writes when power comes and goes.
bool IsBlockChangedForRedstone(const BlockData& was, const BlockData& now) {
    const ItemId a = was.ItemId(), b = now.ItemId();
    if (!RedstoneBlockHelper::IsBlockEqual(a, b)) return true;
    // Past the first test the two ids count as equal, so what is left for wire is a change of its
    // data, which is ignored.
    if (a == ItemId::Redstone) return false;
    // Just the lowest bit counts for a comparator: from 4 to 5 is a change, from 4 to 6 is not.
    if (a == ItemId::Redstone_Comparator) return (was.AdditionalData() ^ now.AdditionalData()) & 1;
    if (a == b) return true;
    // Here the two ids differ but count as equal. A repeater that merely swaps ids is ignored; one
    // whose additional data differs too is reported.
    if (RedstoneBlockHelper::IsRepeater(a)) return was.AdditionalData() != now.AdditionalData();
    return !RedstoneBlockHelper::IsRedstoneLamp(a);
}

}  // namespace

// A pooled task that carries one tick to a worker. Redstone and Tick have to be set before it is
// queued, and disposing clears the pointer.
class RedstoneManager::RedstoneTickTask : public ThreadTask {
public:
    RedstoneManager* Redstone = nullptr;
    int64_t Tick = 0;

    void Execute() override {
        // Lowered before the work, so a tick that is already running leaves its place in the queue
        // to another.
        Redstone->_queuedTicks--;
        Redstone->Tick(Tick);
    }

protected:
    void OnDispose() override { Redstone = nullptr; }
};

// --- Life

RedstoneManager::RedstoneManager(IServiceLocator* container, IRedstoneBlockHelper* blockHelper)
    : _container(container),
      _blockHelper(blockHelper ? blockHelper : &_worldBlocks),
      _isDisabled(HasNoCircuits(container)) {
    // A disabled manager hears no events, and without a locator there would be nothing to
    // subscribe to.
    if (_isDisabled) return;
    container->InjectedGame().Subscribe(this, &RedstoneManager::OnInjectedGame);
    container->EjectedGame().Subscribe(this, &RedstoneManager::OnEjectedGame);
}

RedstoneManager::~RedstoneManager() {
    // Done in the body, while the members that the handlers use still exist.
    DropSubscriptions();
}

void RedstoneManager::OnInjectedGame() {
    // Block changes are collected from here on, but signal ticks start only with WorldBuilded and
    // stop with WorldDestroyed.
    IWorld& world = *_container->World();
    world.BlockChanged.Subscribe(this, &RedstoneManager::OnBlockChanged);
    world.LiquidBlockChanged.Subscribe(this, &RedstoneManager::OnBlockChanged);
    world.WorldBuilded.Subscribe(this, &RedstoneManager::Attach);
    world.WorldDestroyed.Subscribe(this, &RedstoneManager::Detach);
    if (EventManager* events = _container->EventManager())
        events->ChunkDisposed.Add(this, &RedstoneManager::OnChunkDisposed);
}

void RedstoneManager::OnEjectedGame() {
    DropSubscriptions();
    std::lock_guard lock(_componentsLock);
    // Each component is disposed while the list still holds it; clearing first could leave nothing
    // to call.
    for (RedstoneComponent* component : _components.GetComponents()) component->Dispose();
    _components.Clear();
}

void RedstoneManager::Attach() {
    // Drops an earlier subscription, so that a second WorldBuilded doesn't make every tick count
    // twice.
    Detach();
    _container->EngineEvents()->OnTick().Subscribe(this, &RedstoneManager::OnTick);
}

void RedstoneManager::Detach() {
    _container->EngineEvents()->OnTick().Unsubscribe(this, &RedstoneManager::OnTick);
}

void RedstoneManager::OnTick(int64_t tick) {
    // With ten ticks waiting, the new one is dropped and not put off. The next tick that does run
    // sees the gap in the numbers and shifts the scheduler by it.
    if (tick % GameTicksInSignalTick != 0 || _queuedTicks >= MostQueuedSignalTicks ||
        !Rules::CircuitsRun(*_container->GameData()))
        return;
    // Raised before the task is queued, as the worker may lower it again at once.
    _queuedTicks++;
    auto* task = ThreadTaskPool<RedstoneTickTask>::Get(Priority::Low);
    task->Redstone = this;
    task->Tick = tick;
    ThreadProcessor::Instance().AddTask(task);
}

// --- What waits for the next tick

void RedstoneManager::Activate(Vector3i worldPos, RedstoneActivationData data) {
    if (_isDisabled || !Rules::CircuitsRun(*_container->GameData())) return;
    data.Data = std::min(data.Data, FullSignal);
    std::lock_guard lock(_inboxLock);
    _inbox.Activations.push_back({worldPos, data});
}

void RedstoneManager::BreakCircuit(Vector3i hookPos) {
    if (_isDisabled) return;
    std::lock_guard lock(_inboxLock);
    // The data stays at its default, since Deliver looks at IsBreak first and then doesn't read
    // it.
    _inbox.Activations.push_back({.WorldPos = hookPos, .IsBreak = true});
}

void RedstoneManager::ReleaseSensors(Chunk2i column) {
    if (_isDisabled) return;
    std::lock_guard lock(_inboxLock);
    _inbox.ColumnsToRelease.insert(column.Pos);
}

void RedstoneManager::OnBlockChanged(Chunk* chunk, const Positions& positions, const Cells& oldCells,
                                     const Cells& newCells) {
    // Circuits run only in the player's dimension.
    if (_isDisabled || (chunk && _container->World()->GetChunk(chunk->WorldPos().Pos) != chunk)) return;
    std::lock_guard lock(_inboxLock);
    // Asked under the same lock that OnChunkDisposed takes to erase a chunk's changes, so that
    // clean-up can't fall between this answer and the entries below.
    if (chunk && !chunk->IsStable()) return;
    // The three lists belong together by index, so each position needs an old and a new cell.
    for (size_t i = 0; i < positions.size(); i++)
        if (IsBlockChangedForRedstone(oldCells.at(i), newCells.at(i)))
            _inbox.Changes.push_back({positions[i], oldCells[i], newCells[i], chunk});
}

void RedstoneManager::ProcessBlockChanged(Chunk*, const Positions& positions, const Cells& oldCells,
                                          const Cells& newCells) {
    if (_isDisabled) return;
    // Works at once instead of through the inbox, and doesn't look at the chunk. The lock is
    // recursive, so a thread that already holds it can come through here.
    std::lock_guard lock(_componentsLock);
    for (size_t i = 0; i < positions.size(); i++)
        if (IsBlockChangedForRedstone(oldCells.at(i), newCells.at(i))) Apply({positions[i], oldCells[i], newCells[i]});
}

void RedstoneManager::AddChunkToRedstone(Chunk* chunk) {
    if (_isDisabled) return;
    // The cells are scanned without the inbox lock, which is held only to hand over the finished
    // list. A column without any redstone is sent as well, because Adopt also records that the
    // column is there.
    ColumnNews column{chunk->WorldPos(), {}};
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
        const BlockData cell = chunk->GetBlockUnsafe(i);
        if (cell.ItemId() == ItemId::Air || !IsRedstone(cell.ItemId(), cell.ExtraData())) continue;
        column.Places.push_back(Utils::ToV3i(i) + column.Address.Pos);
        RegisterWatcher(column.Places.back(), cell);
    }
    std::lock_guard lock(_inboxLock);
    _inbox.Columns.push_back(std::move(column));
}

// Generated columns have traps too, which no file tells of.
void RedstoneManager::RegisterWatcher(Vector3i worldPos, const BlockData& cell) {
    if (Is::PressurePlate(cell.ItemId()))
        _container->PressurePlateManager()->RegisterPressurePlate(worldPos, cell.ItemId());
    else if (cell.ItemId() == ItemId::Tripwire_Hook)
        _container->TripwireHookManager()->Register(worldPos, cell.OverlayDirection());
    else if (cell.ItemId() == ItemId::Observer)
        _container->ObserverManager()->DeserializeObserver(cell.FaceDirection(), worldPos);
}

void RedstoneManager::RegisterFromSave(Chunk* chunk, Vector3i worldPos, const BlockData&) {
    if (_isDisabled || !chunk) return;
    std::lock_guard lock(_inboxLock);
    // A column with a single place. The block that was passed in isn't used: Adopt reads the cell
    // from the world when the column is taken in.
    _inbox.Columns.push_back({chunk->WorldPos(), {worldPos}});
}

// Between two ticks, so that both sides of its borders are left as they were in one moment.
void RedstoneManager::OnChunkDisposed(Chunk* chunk) {
    const Chunk2i address = chunk->WorldPos();
    const auto isOfIt = [&](const ColumnNews& column) { return column.Address == address; };
    // Waits for a running tick to end. That tick may have swapped the inbox out already, so
    // erasing from the inbox alone would miss what it is still working on.
    std::lock_guard lock(_componentsLock);
    {
        std::lock_guard inboxLock(_inboxLock);
        std::erase_if(_inbox.Changes, [chunk](const BlockChange& change) { return change.Chunk == chunk; });
        std::erase_if(_inbox.Columns, isOfIt);
    }
    std::erase_if(_comingColumns, isOfIt);
    // The same corner may by now belong to a column of another dimension, whose components must
    // stay.
    const auto known = _dimensionOfColumn.find(address.Pos);
    if (known != _dimensionOfColumn.end() && known->second == address.Dimension) RemoveColumn(address.Pos);
}

// --- The tick

void RedstoneManager::Tick(int64_t gameTick) {
    if (gameTick % GameTicksInSignalTick != 0 || _isDisabled) return;
    std::lock_guard lock(_componentsLock);
    const int64_t tick = gameTick / GameTicksInSignalTick;
    // A night slept through doesn't keep a button down.
    if (const int64_t skipped = tick - _redstoneTick.exchange(tick) - 1) _scheduler.Shift(skipped);
    _updatedBlocks = {};

    // Swapping keeps the inbox lock short. What arrives while this tick works is left for the next
    // one.
    Inbox inbox;
    {
        std::lock_guard inboxLock(_inboxLock);
        std::swap(inbox, _inbox);
    }
    // The order matters: columns and changes first, so that the components exist; then the
    // borders, which look at the finished links; then releases and activations, which need a
    // component to act on.
    TakeIn(std::move(inbox.Columns));
    for (const BlockChange& change : inbox.Changes) Apply(change);
    LookAtBorders();
    Release(inbox.ColumnsToRelease);
    for (const Activation& activation : inbox.Activations) Deliver(activation);
    _scheduler.RunJobs(tick);
    RunPhases();
    Publish();
}

void RedstoneManager::Release(const std::unordered_set<Vector2i>& columns) {
    if (columns.empty()) return;
    for (RedstoneComponent* component : _components.GetComponents())
        if (auto* sensor = dynamic_cast<WeightSensor*>(component))
            if (columns.contains(BlockHelper::WorldToChunkPosition(sensor->WorldPos))) sensor->Release(RedstoneTick());
}

void RedstoneManager::Deliver(const Activation& activation) {
    // Looked up only now, since the component may have gone or been replaced after the activation
    // was queued. If nothing is there, the activation is lost.
    RedstoneComponent* component = ComponentAt(activation.WorldPos);
    if (!component) return;
    if (!activation.IsBreak) return component->Activate(activation.Data, RedstoneTick());
    if (auto* hook = dynamic_cast<TripwireHookMechanismComponent*>(component)) hook->BreakCircuit();
}

void RedstoneManager::RunPhases() {
    const int64_t tick = RedstoneTick();
    _running.clear();
    // The list is fixed for the whole tick. A component that stops resting during the phases is
    // not walked before the next tick.
    std::ranges::copy_if(_components.GetComponents(), std::back_inserter(_running),
                         std::not_fn(&RedstoneComponent::IsResting));
    // Filters afresh on each call, as the phase before may have flagged more components. The loops
    // below call it once each, so a flag set inside a loop doesn't lengthen that loop.
    const auto updated = [&]() -> const auto& {
        _updated.clear();
        std::ranges::copy_if(_running, std::back_inserter(_updated), &RedstoneComponent::IsUpdated);
        return _updated;
    };
    // Each phase ends for all components before the next begins, so no component is a phase ahead
    // of its neighbours. Merging two loops would make the result depend on the order of the list.
    for (RedstoneComponent* component : _running) component->ProcessScheduledActions(tick);
    for (RedstoneComponent* component : _running) component->PrepareRedstoneTick(tick);
    for (RedstoneComponent* component : updated()) component->NotifyRecursive();
    for (RedstoneComponent* component : updated()) component->ProcessRedstoneTick(tick);
    for (RedstoneComponent* component : _running) component->FinishRedstoneTick(tick);
    for (RedstoneComponent* component : _running) component->UpdatePowered(tick);
    for (RedstoneComponent* component : _running) {
        component->RenderChanges();
        // Cleared after the last phase, and only for those that ran; a resting component that was
        // flagged meanwhile keeps its flag.
        component->IsUpdated = false;
    }
}

void RedstoneManager::Publish() {
    // Both lists are emptied as they are handed on. The actions are queued after the cells have
    // been shown, and they capture the locator, not this manager.
    ShowWrittenCells(*_container->World(), std::exchange(_updatedBlocks, {}));
    for (auto& [action, priority] : std::exchange(_mainThreadActions, {}))
        ThreadProcessor::Instance().AddTask([container = _container, run = std::move(action)] { run(*container); },
                                            priority);
}

// --- Questions

std::shared_ptr<RedstoneComponent> RedstoneManager::GetRedstone(Vector3i worldPos) {
    std::lock_guard lock(_componentsLock);
    // The shared pointer keeps the component alive for the caller, even if its cell is removed
    // once the lock is free.
    return _components.GetByPos(worldPos);
}

std::vector<std::shared_ptr<RedstoneComponent>> RedstoneManager::GetAllRedstoneComponents() {
    std::lock_guard lock(_componentsLock);
    std::vector<std::shared_ptr<RedstoneComponent>> all;
    for (RedstoneComponent* component : _components.GetComponents())
        all.push_back(_components.GetByPos(component->WorldPos));
    return all;
}

bool RedstoneManager::IsRedstone(ItemId itemId, uint8_t extraData) const {
    // Any extra data other than 0 makes the cell redstone, whatever its id.
    return !_isDisabled && (extraData != 0 || Orbweave::Utils::IsRedstoneItemId(static_cast<uint8_t>(itemId)));
}

bool RedstoneManager::IsPoweredRedstone(ItemId itemId, uint8_t extraData) const {
    return !_isDisabled && (extraData != 0 || RedstoneSet::IsPoweredRedstoneItemId(itemId));
}

// --- For the components

std::vector<RedstoneComponent*> RedstoneManager::GetRedstoneNeighbours(Vector3i worldPos) const {
    std::vector<RedstoneComponent*> neighbours;
    for (Vector3i step : Vector3i::Directions27)
        if (RedstoneComponent* neighbour = ComponentAt(worldPos + step)) neighbours.push_back(neighbour);
    return neighbours;
}

BlockDataPosition RedstoneManager::GetBlockDataPosition(Vector3i worldPos) const {
    return _blockHelper->GetBlockDataPosition(worldPos);
}

void RedstoneManager::SetBlock(Vector3i worldPos, const BlockData& block) {
    // The helper gets the tick's collection of written cells along with the block; Publish shows
    // that collection at the end.
    _blockHelper->SetBlock(worldPos, block, _updatedBlocks);
}

void RedstoneManager::UpdateAdditionalData(Vector3i worldPos, uint8_t value, bool render) {
    if (!_isDisabled) _blockHelper->UpdateAdditionalData(worldPos, value, render, _updatedBlocks);
}

void RedstoneManager::UpdateExtraData(Vector3i worldPos, uint8_t value, bool render) {
    if (!_isDisabled) _blockHelper->UpdateExtraData(worldPos, value, render, _updatedBlocks);
}

void RedstoneManager::RunOnMain(std::function<void(IServiceLocator&)> action, Priority priority) {
    // Takes no lock of its own and relies on the caller being inside a tick, where the components'
    // lock is held.
    _mainThreadActions.emplace_back(std::move(action), priority);
}

}  // namespace Vantor::Cubora
