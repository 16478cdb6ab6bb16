#pragma once
#include <memory>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "entities/EntityData.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

struct AwaitedEntity {
    Chunk2i Address;
    EntityData Record;
    // It is saved with the player, not with the column.
    bool IsCompanion = false;
};

// The records of entities that were read from a file and aren't alive yet: they are on their way, or an open world has
// no room for them. Until they live, each save of their column, or of the player whom they follow, keeps them. Any
// thread.
class AwaitedEntities {
public:
    using Ticket = std::shared_ptr<const AwaitedEntity>;

    // Gives the record an id if it has none. An older record of the same entity gives way.
    Ticket Add(AwaitedEntity entity);
    bool Holds(const Ticket& ticket) const;
    // It lives, or never will.
    void Remove(const Ticket& ticket);
    // The column is gone, and its last save has them.
    void Forget(Chunk2i address);
    std::vector<EntityData> In(Chunk2i address) const;
    std::vector<EntityData> Companions() const { return In(Player); }

private:
    static constexpr Chunk2i Player{1, 1, 0};  // no column's address
    static Chunk2i OwnerOf(const AwaitedEntity& entity) { return entity.IsCompanion ? Player : entity.Address; }

    mutable std::mutex _lock;
    std::unordered_map<Chunk2i, std::vector<Ticket>> _owners;
};

}  // namespace Vantor::Cubora
