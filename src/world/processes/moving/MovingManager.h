/*
 * Declares the map from held cells to their holder and count, with the mutex that guards it.
 */
#pragma once

#include <mutex>
#include <unordered_map>
#include "world/processes/moving/IMovingManager.h"

namespace Vantor::Cubora {

class MovingManager : public IMovingManager {
public:
    bool RegisterPoints(std::span<const Orbweave::Vector3i> positions, const Id& id) override;
    void ResetId(const Id& id) override;
    bool Blocked(Orbweave::Vector3i position) const override;
    bool IsIdle() const override;
    void UnRegisterPoints(std::span<const Orbweave::Vector3i> positions, const Id& id) override;

private:
    struct Value {
        // Only compared, never read through. An id must outlive its entries, or a later id at the
        // same address would pass for the holder.
        const Id* Owner = nullptr;
        int Count = 0;
    };

    mutable std::mutex _lock;
    // Entries have a count of at least 1 whenever the lock is free.
    std::unordered_map<Orbweave::Vector3i, Value> _points;
};

}  // namespace Vantor::Cubora
