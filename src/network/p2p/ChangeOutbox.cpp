#include "network/p2p/ChangeOutbox.h"

#include <map>

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/FromOthers.h"
#include "network/transport/RelayEvents.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr size_t MostCellsOfAnEvent = 4096;

void ChangeOutbox::Open() {
    _container->EngineEvents()->OnTick().Subscribe(this, [this](int64_t) { SendChanges(); });
    _current = this;
}

void ChangeOutbox::Close() {
    if (_current.exchange(nullptr) != this) return;
    DropSubscriptions();
    std::lock_guard lock(_lock);
    _cells.clear();
}

void ChangeOutbox::Note(Vector3iD cell) {
    if (FromOthers::Now() && !_container->GameData()->IsPeer2PeerServer) return;
    std::lock_guard lock(_lock);
    _cells.insert(cell);
}

void ChangeOutbox::Forget(Vector3iD cell) {
    std::lock_guard lock(_lock);
    _cells.erase(cell);
}

void ChangeOutbox::SendChanges() {
    std::unordered_set<Vector3iD> cells;
    {
        std::lock_guard lock(_lock);
        cells.swap(_cells);
    }
    const bool isHost = _container->GameData()->IsPeer2PeerServer;
    std::map<int16_t, WorldChangeEvent> events;
    auto send = [](WorldChangeEvent& event) {
        if (!event.Data.empty()) event.Send();
        event.Data.clear();
    };
    for (const Vector3iD& cell : cells) {
        const Chunk* chunk = _container->World()->GetChunk(cell.Pos, cell.Dim);
        if (!IsStable(chunk)) continue;  // whoever needs the column asks for it
        auto [found, isNew] = events.try_emplace(
            cell.Dim, WorldChangeEvent::Create(isHost ? GlobalTargets::AllClients : GlobalTargets::Others));
        WorldChangeEvent& event = found->second;
        event.Dimension = DimensionType(cell.Dim);
        event.Data.push_back({cell.Pos, chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(cell.Pos))});
        if (event.Data.size() == MostCellsOfAnEvent) send(event);
    }
    for (auto& [dimension, event] : events) send(event);
}

}  // namespace Vantor::Cubora
