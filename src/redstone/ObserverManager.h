#pragma once

#include <mutex>
#include <unordered_map>
#include "frame/events/BaseBlockChangeMonitoringManager.h"

namespace Vantor::Cubora {

// Activates the observers whose watched cell changes. Any thread.
class ObserverManager : public BaseBlockChangeMonitoringManager {
public:
    explicit ObserverManager(IServiceLocator* container);

    // One that was loaded, in place of any that is known there.
    void DeserializeObserver(Direction direction, Vector3i pos);
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& worldBlockPos, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData) override;

    // Whether an observer sees the change.
    static bool IsSeen(const BlockData& oldData, const BlockData& newData);

private:
    void OnChunkDisposed(Chunk* chunk);
    void NotifyObservers(Vector3i changed, std::vector<Vector3i>& activated) const;

    std::mutex _lock;
    // The cell that each watches.
    std::unordered_map<Vector3i, Vector3i> _observers;
};

}  // namespace Vantor::Cubora
