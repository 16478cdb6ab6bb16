#pragma once
#include <memory>
#include <mutex>
#include <vector>

#include "entities/EntityData.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

// The records of entities that were read with their column and aren't alive yet. A save of the column keeps them.
// Any thread.
class AwaitedEntities {
public:
    struct Entry {
        Chunk2i Address;
        EntityData Record;
    };
    // The record is awaited for as long as somebody holds this.
    using Ticket = std::shared_ptr<const Entry>;

    Ticket Add(Chunk2i address, const EntityData& record);
    std::vector<EntityData> In(Chunk2i address) const;

private:
    mutable std::mutex _lock;
    std::vector<std::weak_ptr<const Entry>> _entries;
};

}  // namespace Vantor::Cubora
