/*
 * Keeps count of the cells that moving operations hold. Registering adds to the count of a cell,
 * and both ways of letting go lower it and erase the entry at zero, so a cell is blocked exactly
 * as long as it has an entry. Every method takes the lock for its whole run.
 */
#include "world/processes/moving/MovingManager.h"

#include <algorithm>
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

using Orbweave::Vector3i;

bool MovingManager::RegisterPoints(std::span<const Vector3i> positions, const Id& id) {
    std::lock_guard lock(_lock);
    // Checks all cells before changing one, so a refusal leaves nothing to undo.
    for (Vector3i position : positions) {
        const auto held = _points.find(position);
        if (held != _points.end() && held->second.Owner != &id) return false;
    }
    // A new entry starts at 0 and a known one is kept, so registering A, A and B gives A a count
    // of 2 and B a count of 1.
    for (Vector3i position : positions) _points.try_emplace(position, Value{&id}).first->second.Count++;
    return true;
}

void MovingManager::ResetId(const Id& id) {
    std::lock_guard lock(_lock);
    // The owner is tested first, so the counts of other ids aren't touched. Erasing yields the
    // next entry, which keeps the loop valid.
    for (auto held = _points.begin(); held != _points.end();)
        held = held->second.Owner == &id && --held->second.Count == 0 ? _points.erase(held) : std::next(held);
}

bool MovingManager::Blocked(Vector3i position) const {
    std::lock_guard lock(_lock);
    return _points.contains(position);
}

bool MovingManager::IsIdle() const {
    std::lock_guard lock(_lock);
    return _points.empty();
}

void MovingManager::UnRegisterPoints(std::span<const Vector3i> positions, const Id&) {
    std::lock_guard lock(_lock);
    for (Vector3i position : positions) {
        const auto held = _points.find(position);
        // Cells that nobody holds are passed over.
        if (held != _points.end() && --held->second.Count == 0) _points.erase(held);
    }
}

}  // namespace Vantor::Cubora
