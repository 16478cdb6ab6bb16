/*
 * Turns block changes into pulses of the observers that watch them. A map leads from each
 * observer's cell to the one cell it watches; loading and placing fill it, breaking and the
 * disposal of a column empty it. OnBlockChanged filters the changes through IsSeen, finds the
 * watching neighbours and hands their positions to the redstone manager. The map is guarded by
 * _lock, as calls may come from different threads.
 */
#include "redstone/ObserverManager.h"

#include "common/Vector3iExtension.h"
#include "frame/events/EventManager.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/IRedstoneManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

ObserverManager::ObserverManager(IServiceLocator* container) : BaseBlockChangeMonitoringManager(container) {
    if (EventManager* events = container->EventManager())
        events->ChunkDisposed.Add(this, &ObserverManager::OnChunkDisposed);
}

void ObserverManager::DeserializeObserver(Direction direction, Vector3i pos) {
    std::lock_guard lock(_lock);
    _observers[pos] = Shift(pos, direction);
}

void ObserverManager::OnChunkDisposed(Chunk* chunk) {
    const Vector2i corner = chunk->WorldPos().Pos;
    // The column of the other dimension may be here already.
    const Chunk* inPlay = _container->World()->GetChunk(corner);
    if (inPlay && inPlay != chunk) return;
    std::lock_guard lock(_lock);
    std::erase_if(_observers,
                  [&](const auto& entry) { return BlockHelper::WorldToChunkPosition(entry.first) == corner; });
}

bool ObserverManager::IsSeen(const BlockData& oldData, const BlockData& newData) {
    const ItemId id = oldData.ItemId();
    if (id != newData.ItemId()) return true;
    // The ids are equal here, so this hides only changes within an observer or a furnace. A
    // furnace that lights up changes its id and was seen above.
    if (Is::OneOf(id, ItemId::Observer, ItemId::Furnace, ItemId::Burning_Furnace)) return false;
    // Item frames and tile entities count as changed even if all the fields compared here are
    // equal.
    return id == ItemId::Item_Frame || ITileEntityManager::IsTileEntity(id) || oldData.DecorId() != newData.DecorId() ||
           oldData.AdditionalData() != newData.AdditionalData() || oldData.Depth() != newData.Depth() ||
           oldData.RedstoneActive() != newData.RedstoneActive() || oldData.RedstonePower() != newData.RedstonePower();
}

void ObserverManager::NotifyObservers(Vector3i changed, std::vector<Vector3i>& activated) const {
    for (Vector3i side : Vector3i::Directions6) {
        const auto observer = _observers.find(changed + side);
        // Being next to the change is not enough; the observer must face it. One at (5, 64, 5)
        // that watches (6, 64, 5) is found from there through the side (-1, 0, 0).
        if (observer != _observers.end() && observer->second == changed) activated.push_back(observer->first);
    }
}

void ObserverManager::OnBlockChanged(Chunk*, const std::vector<Vector3i>& worldBlockPos,
                                     const std::vector<BlockData>& oldData, const std::vector<BlockData>& newData) {
    std::vector<Vector3i> activated;
    std::unique_lock lock(_lock);
    for (size_t i = 0; i < worldBlockPos.size() && !_observers.empty(); i++)
        if (IsSeen(oldData.at(i), newData.at(i))) NotifyObservers(worldBlockPos[i], activated);
    // Runs after the notifying, so an observer placed in this batch doesn't react to the batch's
    // other changes. One that was broken may still be in the list; an activation for a cell
    // without a component is dropped.
    for (size_t i = 0; i < worldBlockPos.size(); i++) {
        const bool was = oldData.at(i).ItemId() == ItemId::Observer, is = newData.at(i).ItemId() == ItemId::Observer;
        if (was && !is) _observers.erase(worldBlockPos[i]);
        if (was || !is) continue;
        // A new one gives a pulse too.
        _observers[worldBlockPos[i]] = Shift(worldBlockPos[i], newData[i].FaceDirection());
        activated.push_back(worldBlockPos[i]);
    }
    // Released before the redstone manager is called, so its locks are never waited for while this
    // one is held.
    lock.unlock();
    _container->RedstoneManager()->Activate(activated, FullSignal);
}

}  // namespace Vantor::Cubora
