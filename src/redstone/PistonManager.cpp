/*
 * Makes the engines of pistons, switches them, and sees to moves that can't run their normal
 * course. Moving engines are brought to their end before a save or the disposal of their column,
 * interrupted ones follow their switch on the next game tick, and blocked ones try again after the
 * world has changed. The three lists are worked through under HoldStill, so no signal tick runs
 * meanwhile, and two flags spare that lock when nothing waits.
 */
#include "redstone/PistonManager.h"

#include <algorithm>
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "redstone/IRedstoneManager.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

PistonManager::PistonManager(IServiceLocator* container) : KindManager(container) {
    container->InjectedGame().Subscribe(this, &PistonManager::OnInjectedGame);
}

std::shared_ptr<PistonEngine> PistonManager::Create(const NewEntity& wanted) {
    BlockData cell = wanted.Cell;
    cell.SetIsBlueprint(false);
    if (!Is::PistonBase(cell.ItemId())) return nullptr;
    // An extension tells its kind by DecorId, where 0 is the plain piston. Any other base gets the
    // sticky engine.
    if (cell.ItemId() == ItemId::Piston || (cell.ItemId() == ItemId::Piston_Extension && cell.DecorId() == 0))
        return std::make_shared<PistonEngine>(Container, wanted.Place, cell);
    return std::make_shared<StickyPistonEngine>(Container, wanted.Place, cell);
}

bool PistonManager::RegisterEntity(Vector3iD worldPos, const std::string& blockName, const BlockData& data) {
    const auto engine = Create({.Place = Resolve(worldPos), .Cell = data});
    return engine && RegisterEntity(engine, worldPos, blockName);
}

void PistonManager::Dispose() {
    DropSubscriptions();
    KindManager::Dispose();
}

void PistonManager::Switch(Vector3i worldPos, bool isOn) {
    if (!Container) return;
    std::shared_ptr<PistonEngine> engine = Find(worldPos);
    // An explosion or a blueprint may have put another piston in the place of the one that the engine was made for.
    if (!engine || !engine->Fits(CellAt(worldPos))) {
        // The old engine must go before a new one is made from the cell as it is now. If no piston
        // stands there, Create gives null and nothing is switched.
        UnregisterEntity(worldPos);
        RegisterEntity(worldPos, "");
        engine = Find(worldPos);
    }
    if (engine) isOn ? engine->On() : engine->Off();
}

void PistonManager::OnInjectedGame() {
    // Circuits without a world move nothing.
    if (!Container->EventManager() || !Container->EngineEvents()) return;
    IWorld& world = *Container->World();
    for (auto* hook : {&world.SettleHook, &world.PreSaveHook}) hook->Add(this, &PistonManager::PreSaveHook);
    // Any change may clear the way, so all of them lead to RetryBlocked, which returns at once
    // unless an engine waits.
    world.BlockChanged.Subscribe(this, [this](auto&&...) { RetryBlocked(); });
    world.ColumnAwoke.Add(this, [this](Chunk&) { RetryBlocked(); });
    Container->EventManager()->ChunkDisposed.Add(this, &PistonManager::OnChunkDisposed);
    Container->EngineEvents()->OnTick().Subscribe(this, &PistonManager::OnTick);
}

// --- Moves that can't wait

void PistonManager::AddMoving(std::shared_ptr<PistonEngine> engine) {
    _moving.push_back(std::move(engine));
}

void PistonManager::PreSaveHook() {
    const auto still = Container->RedstoneManager()->HoldStill();
    // Walks a copy, so the loop holds even if finishing a move changes _moving.
    for (const auto& engine : Engines(_moving)) engine->FinishMove();
}

// Before the column's last save, mostly on a worker.
void PistonManager::OnChunkDisposed(Chunk* chunk) {
    const auto still = Container->RedstoneManager()->HoldStill();
    for (const auto& engine : Engines(_moving))
        if (engine->IsMovingIn(chunk->WorldPos())) engine->FinishMove();
}

void PistonManager::OnTick(int64_t) {
    if (!_hasInterrupted.exchange(false)) return;
    const auto still = Container->RedstoneManager()->HoldStill();
    // Flag and list are emptied before the engines run, so one that calls ResumeLater again is
    // kept for the next tick.
    for (const auto& engine : std::exchange(_interrupted, {})) engine->FollowSwitch();
}

void PistonManager::ResumeLater(std::shared_ptr<PistonEngine> engine) {
    _interrupted.push_back(std::move(engine));
    _hasInterrupted = true;
}

// --- Moves that are blocked

void PistonManager::RetryAfterChange(std::shared_ptr<PistonEngine> engine) {
    // An engine waits here once, however often it is blocked.
    if (std::ranges::count(_blocked, engine) == 0) _blocked.push_back(std::move(engine));
    _awaitsChange = true;
}

void PistonManager::RetryBlocked() {
    // Clearing the flag first lets a burst of changes schedule a single retry. Engines that are
    // still blocked can set it again through RetryAfterChange.
    if (!_awaitsChange.exchange(false)) return;
    const auto retry = [this] {
        const auto still = Container->RedstoneManager()->HoldStill();
        for (const auto& engine : std::exchange(_blocked, {})) engine->FollowSwitch();
    };
    ScheduleToMainThread(retry, true);
}

}  // namespace Vantor::Cubora
