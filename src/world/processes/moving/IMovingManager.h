#pragma once

#include <span>
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// One moving operation, known by its address.
class Id {
public:
    Id() = default;
    Id(const Id&) = delete;
    Id& operator=(const Id&) = delete;
};

// The cells that falling and pushed blocks hold, so that nothing else gets into them. Any thread.
class IMovingManager {
public:
    virtual ~IMovingManager() = default;

    // All or none: false when another id holds one of them. An id may hold a cell several times.
    virtual bool RegisterPoints(std::span<const Orbweave::Vector3i> positions, const Id& id) = 0;
    // Lets go once of every cell that the id holds.
    virtual void ResetId(const Id& id) = 0;
    virtual bool Blocked(Orbweave::Vector3i position) const = 0;
    virtual bool IsIdle() const = 0;
    // Lets go once of each, whoever holds it.
    virtual void UnRegisterPoints(std::span<const Orbweave::Vector3i> positions, const Id& id) = 0;
};

}  // namespace Vantor::Cubora
