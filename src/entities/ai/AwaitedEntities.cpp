#include "entities/ai/AwaitedEntities.h"

namespace Vantor::Cubora {

AwaitedEntities::Ticket AwaitedEntities::Add(Chunk2i address, const EntityData& record) {
    Ticket ticket = std::make_shared<Entry>(address, record);
    std::lock_guard lock(_lock);
    std::erase_if(_entries, [](const auto& entry) { return entry.expired(); });
    _entries.push_back(ticket);
    return ticket;
}

std::vector<EntityData> AwaitedEntities::In(Chunk2i address) const {
    std::vector<EntityData> records;
    std::lock_guard lock(_lock);
    for (const auto& entry : _entries)
        if (const Ticket ticket = entry.lock(); ticket && ticket->Address == address) records.push_back(ticket->Record);
    return records;
}

}  // namespace Vantor::Cubora
