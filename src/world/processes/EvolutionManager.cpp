/*
 * Turns engine ticks into passes over the world that run on a worker thread. While a world is
 * built, and its evolution isn't disabled, each tick may queue one low-priority task with a
 * snapshot of the time, the weather and the players, so the worker reads those from the task. Two
 * gates hold work back: the tick handler stops queueing while the backlog is large, and the worker
 * checks again whether passes may run before it starts one. The static checks at the end tell
 * which cells take part.
 */
#include "world/processes/EvolutionManager.h"

#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/IInputController.h"
#include "shared/types/BlockDatas.h"
#include "tools/debug/DebugContainer.h"
#include "world/blocks/Is.h"
#include "world/processes/evolution/EvolutionPass.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Two limits, so that the state doesn't flip on each tick around one number. At 1001 waiting tasks
// queueing pauses, and it resumes at 949 or fewer; at 970 it stays whatever it was.
constexpr int BacklogToPause = 1001, BacklogToResume = 949;  // tasks
constexpr int64_t TicksUntilStale = 20;

}  // namespace

// Tasks come from a pool and are used again, so OnTick has to fill in the fields after each Get.
class EvolutionManager::EvolutionTickTask : public ThreadTask {
public:
    EvolutionManager* Evolution = nullptr;
    EvolutionScene Scene;

    // A pass that waited too long is dropped instead of run late: one queued at tick 100 still
    // runs at 120 and is skipped from 121 on.
    bool SkipExecute() override { return Evolution->_container.EngineEvents()->Time() > Scene.Time + TicksUntilStale; }
    void Execute() override { Evolution->EvolutionTick(Scene); }

protected:
    // OnTick appends to Players, so a task that went back with its list full would carry old
    // players into the next pass.
    void OnDispose() override { Scene.Players.clear(); }
};

EvolutionManager::EvolutionManager(IServiceLocator& container) : _container(container) {
    // With the debugging switch on, nothing is subscribed and _pass stays null, so no tick ever
    // gets as far as using it.
    if (DebugContainer::EvolutionDisabled) return;
    _pass = std::make_unique<EvolutionPass>(container);
    container.World()->WorldBuilded.Subscribe(this, &EvolutionManager::AttachWorldEvents);
    container.World()->WorldDestroyed.Subscribe(this, &EvolutionManager::DetachWorldEvents);
    container.EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
}

// Defined here because the header only declares EvolutionPass, and unique_ptr needs the complete
// type to delete it.
EvolutionManager::~EvolutionManager() = default;

void EvolutionManager::AttachWorldEvents() {
    // Detaching first keeps the handler from being subscribed twice when this is called while it
    // is already attached.
    DetachWorldEvents();
    if (!_container.World()->IsEvolutionDisabled())
        _container.EngineEvents()->OnTick().Subscribe(this, &EvolutionManager::OnTick);
}

void EvolutionManager::DetachWorldEvents() {
    _container.EngineEvents()->OnTick().Unsubscribe(this, &EvolutionManager::OnTick);
}

void EvolutionManager::Unsubscribe() {
    // Without a pass nothing may be attached, since EvolutionTick would go through the null
    // pointer.
    if (!_pass) return;
    DetachWorldEvents();
    // After a short way the world stays built, and won't say so again.
    if (_container.World()->IsWorldBuilded()) AttachWorldEvents();
}

void EvolutionManager::OnTick(int64_t time) {
    const GameData& game = *_container.GameData();
    const auto local = _container.LocalPlayer();
    if (!Rules::BlocksEvolve(game) || !local || !local->InputController()->InGameplay()) return;

    const int backlog = ThreadProcessor::Instance().GetTaskCount(Priority::Low);
    // The current state picks which limit counts, and reaching it flips the state, so the log gets
    // one line per change and not one per tick.
    if (_evolutionIsPaused ? backlog <= BacklogToResume : backlog >= BacklogToPause) {
        _evolutionIsPaused = !_evolutionIsPaused;
        DebugVantor::Log(_evolutionIsPaused ? "Evolution state changed: Paused" : "Evolution state changed: Resumed");
    }
    if (_evolutionIsPaused) return;

    auto* task = ThreadTaskPool<EvolutionTickTask>::Get(Priority::Low);
    task->Evolution = this;
    task->Scene.Time = time;
    task->Scene.IsSnowing = game.WorldData.WeatherData.WeatherType == WeatherType::Snow;
    for (const INetworkPlayer* player : _container.Network()->PlayerManager()->GetPlayers()) {
        const Vector3i corner = player->CurrentPosChunk();
        task->Scene.Players.push_back({{corner.x, corner.z}, player->WorldSize()});
    }
    ThreadProcessor::Instance().AddTask(task);
}

void EvolutionManager::EvolutionTick(const EvolutionScene& scene) {
    // Marked first: whoever has stopped the passes then waits for this mark to go.
    if (_isInProgress.exchange(true)) return;
    try {
        // Asked on the worker too, because a task may have been queued before Stop or Hold was
        // called.
        if (IsRunning()) _pass->Run(scene);
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
    // Comes after the catch, so a pass that threw an exception doesn't leave the mark set and
    // block those that follow.
    _isInProgress = false;
}

bool EvolutionManager::CheckGrowingItems(ItemId itemId) {
    using enum ItemId;
    return Is::Crops(itemId) || Is::OneOf(itemId, Dirt, Sapling, Cactus, Sugar_Canes, Pumpkin, Nether_Wart, Cocoa);
}

// The block's own kind is asked first; the block above matters just for the rest, such as a solid
// block under open air.
bool EvolutionManager::CanEvolve(const BlockData& blockData, const BlockData& blockDataUp) {
    using enum ItemId;
    const ItemId id = blockData.ItemId();
    if (CheckGrowingItems(id) || Is::Liquid(id) || Is::Mushroom(id) || BlockHelper::IsIce(blockData) ||
        Is::OneOf(id, Grass_Block, Leaves, Fire, Farmland, Snow, Snow_Block, Mycelium))
        return true;
    // Snow may settle on it.
    return blockDataUp.ItemId() == Air && BlockOf(blockData).IsCollider();
}

bool EvolutionManager::CanEvolve(const BlockData& blockData, const Chunk* chunk, int x, int y, int z) {
    // The chunk may be null; VoidBlock then stands for the cell above.
    return CanEvolve(blockData, chunk ? chunk->GetBlock(x, y + 1, z) : BlockDatas::VoidBlock);
}

}  // namespace Vantor::Cubora
