/*
 * Keeps a list of all known tripwire hooks and a list of the pairs they form, and passes ticks and
 * wire changes on to the pairs. Block changes and disposed chunks arrive as events; the work on
 * both lists is wrapped in RunOnMain, so it is done in the order it came in. A new hook is
 * registered first, then matched with the nearest one that faces it, and switched off if it stays
 * alone. A hook belongs to one pair at most, which EndPairOf relies on.
 */
#include "redstone/TripwireHookManager.h"

#include <algorithm>
#include "common/DirectionExtension.h"
#include "common/Utils.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "redstone/IRedstoneManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Counts the cells between the hooks, so the hooks themselves may be 41 apart.
constexpr int LongestTrapLane = 40;

// The first test lets only hooks on a side through. The distance adds up all three axes, so the
// last comparison fails as soon as the other hook is off the straight line. Hooks at x 0 and x 5
// have distance 5 and four cells between them.
bool FaceEachOther(const TripwireHook& hook, const TripwireHook& other) {
    if (hook.OverlayDirection >= Direction::Up || other.OverlayDirection != Anti(hook.OverlayDirection)) return false;
    const Vector3i way = other.WorldPos - hook.WorldPos;
    const int distance = way.manhattan();
    return distance > 0 && distance <= LongestTrapLane + 1 && way == Utils::ToV3i(other.OverlayDirection) * distance;
}

}  // namespace

TripwireHookManager::TripwireHookManager(IServiceLocator* container, bool testModeEnabled)
    : _container(container), _testModeEnabled(testModeEnabled) {
    if (testModeEnabled) return;
    container->InjectedGame().Subscribe(this, &TripwireHookManager::OnInjectedGame);
    container->EjectedGame().Subscribe(this, [this] {
        DropSubscriptions();
        _pairs.clear();
    });
}

void TripwireHookManager::OnInjectedGame() {
    _container->World()->BlockChanged.Subscribe(this, &TripwireHookManager::OnBlockChanged);
    _container->World()->LiquidBlockChanged.Subscribe(this, &TripwireHookManager::OnBlockChanged);
    _container->World()->ColumnAwoke.Add(this, [this](Chunk&) { OnColumnAwoke(); });
    _container->EventManager()->ChunkDisposed.Add(this, &TripwireHookManager::OnChunkDisposed);
    _container->EngineEvents()->OnTick().Subscribe(this, &TripwireHookManager::OnTick);
}

// Always through the queue, which keeps the order; no world ends before its tasks are done.
void TripwireHookManager::RunOnMain(std::function<void()> step) const {
    _testModeEnabled ? step() : ScheduleToMainThread(std::move(step));
}

void TripwireHookManager::OnTick(int64_t tick) {
    // Until the world is built, cells of a lane could be missing, and pairs would be judged on
    // them.
    if (!_container->World()->IsWorldBuilded()) return;
    for (TripwireHookPair& pair : _pairs) pair.OnTick(tick);
}

// Lanes can cross, so one cell may belong to several pairs.
void TripwireHookManager::CutWire(Vector3i worldPos) {
    for (TripwireHookPair& pair : _pairs) pair.CutWire(worldPos);
}

// --- Cells

void TripwireHookManager::Register(Vector3i worldPos, Direction overlayDirection) {
    RunOnMain([=, this] { Add({worldPos, overlayDirection}); });
}

void TripwireHookManager::OnBlockChanged(Chunk*, const std::vector<Vector3i>& worldBlockPos,
                                         const std::vector<BlockData>& oldData, const std::vector<BlockData>& newData) {
    // The three lists run in parallel: entry i of each is about the same cell.
    for (size_t i = 0; i < worldBlockPos.size(); i++) {
        const Vector3i place = worldBlockPos[i];
        const BlockData cell = newData.at(i);
        const ItemId was = oldData.at(i).ItemId(), now = cell.ItemId();
        // A pair writes the look of its hooks into their cells, which keeps the id. Such changes
        // end here and don't register the hook again.
        if (was == now) continue;
        if (was == ItemId::Tripwire_Hook) RunOnMain([=, this] { Remove(place); });
        if (now == ItemId::Tripwire_Hook) Register(place, cell.OverlayDirection());
        if (was != ItemId::Tripwire && now != ItemId::Tripwire) continue;
        // Place and cell are captured as copies, since the lists may be gone when the step runs.
        RunOnMain([=, this] {
            for (TripwireHookPair& pair : _pairs) pair.OnBlockChanged(place, cell);
        });
    }
}

void TripwireHookManager::OnChunkDisposed(Chunk* chunk) {
    // The corner is read now, because the chunk may no longer exist when the step runs.
    RunOnMain([this, corner = chunk->WorldPos().Pos] {
        // Goes over a copy, as the loop takes hooks out of the list itself.
        for (const TripwireHook& hook : std::vector(_registered)) {
            if (BlockHelper::WorldToChunkPosition(hook.WorldPos) != corner) continue;
            // The column may be back already, or that of the other dimension here.
            if (_container->World()->GetBlockData(hook.WorldPos).ItemId() == ItemId::Tripwire_Hook) continue;
            // Its partner stays as it is.
            std::erase_if(_pairs, [&](const auto& pair) { return pair.ContainsElement(hook.WorldPos); });
            std::erase(_registered, hook);
        }
    });
}

// With new land there, a wire that used to run into the void may now show its end, so single hooks
// are judged again.
void TripwireHookManager::OnColumnAwoke() {
    for (TripwireHookPair& pair : _pairs) pair.TellAnew();
    for (const TripwireHook& hook : _registered) SwitchOffIfSingle(hook);
}

// --- Hooks

void TripwireHookManager::Add(TripwireHook hook) {
    // Only a hook with the same place and direction is known. One that was turned replaces the old
    // entry, which keeps one entry for each place.
    if (std::ranges::count(_registered, hook) > 0) return;
    Remove(hook.WorldPos);
    // Has to come before FindPair, which takes the minimum of the list and so needs at least one
    // entry.
    _registered.push_back(hook);
    FindPair(hook);
    SwitchOffIfSingle(hook);
}

void TripwireHookManager::Remove(Vector3i worldPos) {
    std::erase_if(_registered, [&](const TripwireHook& hook) { return hook.WorldPos == worldPos; });
    EndPairOf(worldPos);
}

// The nearest, since no wire passes through a hook.
void TripwireHookManager::FindPair(TripwireHook hook) {
    const auto distanceTo = [&](const TripwireHook& other) {
        return FaceEachOther(hook, other) ? (other.WorldPos - hook.WorldPos).manhattan() : INT32_MAX;
    };
    // If nothing faces the hook, all distances are INT32_MAX and the first entry comes back, which
    // the next line turns down.
    const TripwireHook partner = std::ranges::min(_registered, {}, distanceTo);
    if (!FaceEachOther(hook, partner)) return;
    // A hook that has a nearer one keeps it.
    if (std::ranges::any_of(_registered, [&](const TripwireHook& other) {
            // With hooks at x 0 and x 10 paired, a new one at x -5 facing the same way as the
            // first finds the one at 10 at distance 15. That one has a partner at 10, so the new
            // hook stays single.
            return FaceEachOther(partner, other) &&
                   (other.WorldPos - partner.WorldPos).manhattan() < distanceTo(partner);
        }))
        return;
    // A hook put at x 4 between those two is nearer, 6 instead of 10: the old pair is ended and
    // the one at x 0 is left single.
    EndPairOf(partner.WorldPos);
    _pairs.emplace_back(hook, partner, _container, _testModeEnabled).CheckConnection();
}

void TripwireHookManager::SwitchOffIfSingle(const TripwireHook& hook) const {
    if (std::ranges::any_of(_pairs, [&](const auto& pair) { return pair.ContainsElement(hook.WorldPos); })) return;
    // The wire leads away from the block that the hook hangs on.
    const Vector3i step = -Utils::ToV3i(hook.OverlayDirection);
    Vector3i end = hook.WorldPos + step;
    while (_container->World()->GetBlockData(end).ItemId() == ItemId::Tripwire) end += step;
    // The first cell that isn't wire decides. Void or another hook there leaves the power as it
    // is; any other block means that no partner can follow.
    if (!Is::OneOf(_container->World()->GetBlockData(end).ItemId(), ItemId::Void, ItemId::Tripwire_Hook))
        _container->RedstoneManager()->Activate(hook.WorldPos, 0);
}

void TripwireHookManager::EndPairOf(Vector3i worldPos) {
    const auto pair = std::ranges::find_if(_pairs, [&](const auto& known) { return known.ContainsElement(worldPos); });
    if (pair == _pairs.end()) return;
    // Dispose still needs the places of the hooks, so it comes before the erasure.
    pair->Dispose();
    _pairs.erase(pair);
}

}  // namespace Vantor::Cubora
