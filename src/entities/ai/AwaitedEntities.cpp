/*
 * Files each record under an owner: its column's address or, for companions, one key that is no
 * column's address. Add hands out a shared ticket, and Holds and Remove find the entry again by
 * that same pointer, not by the id. One mutex guards the map, and In copies the records out so
 * that callers work without the lock.
 */
#include "entities/ai/AwaitedEntities.h"

#include <algorithm>

namespace Vantor::Cubora {

AwaitedEntities::Ticket AwaitedEntities::Add(AwaitedEntity entity) {
    if (entity.Record.Guid == Guid::Empty) entity.Record.Guid = Guid::NewGuid();
    const Ticket ticket = std::make_shared<AwaitedEntity>(std::move(entity));
    std::lock_guard lock(_lock);
    std::vector<Ticket>& others = _owners[OwnerOf(*ticket)];
    // Only the same owner's list is searched. The older ticket is no longer held from here on.
    std::erase_if(others, [&](const Ticket& older) { return older->Record.Guid == ticket->Record.Guid; });
    others.push_back(ticket);
    return ticket;
}

bool AwaitedEntities::Holds(const Ticket& ticket) const {
    std::lock_guard lock(_lock);
    const auto owner = _owners.find(OwnerOf(*ticket));
    return owner != _owners.end() && std::ranges::count(owner->second, ticket) > 0;
}

void AwaitedEntities::Remove(const Ticket& ticket) {
    std::lock_guard lock(_lock);
    const auto owner = _owners.find(OwnerOf(*ticket));
    if (owner == _owners.end()) return;
    std::erase(owner->second, ticket);
    // An owner goes with its last ticket, so the map keeps no empty lists.
    if (owner->second.empty()) _owners.erase(owner);
}

void AwaitedEntities::Forget(Chunk2i address) {
    std::lock_guard lock(_lock);
    _owners.erase(address);
}

std::vector<EntityData> AwaitedEntities::In(Chunk2i address) const {
    std::vector<EntityData> records;
    std::lock_guard lock(_lock);
    if (const auto owner = _owners.find(address); owner != _owners.end())
        for (const Ticket& ticket : owner->second) records.push_back(ticket->Record);
    return records;
}

}  // namespace Vantor::Cubora
