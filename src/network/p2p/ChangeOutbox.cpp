#include "network/p2p/ChangeOutbox.h"

#include <map>

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/controllers/WorldEventController.h"
#include "network/transport/RelayEvents.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr size_t MostCellsOfAnEvent = 4096;
constexpr int64_t TicksUntilBack = 10;

void ChangeOutbox::Open() {
    _container->EngineEvents()->OnTick().Subscribe(this, [this](int64_t tick) {
        _tick = tick;
        ApplyOthers();
        SendChanges();
    });
    _current = this;
}

void ChangeOutbox::Close() {
    if (_current.exchange(nullptr) != this) return;
    DropSubscriptions();
    std::lock_guard lock(_lock);
    _cells.clear();
    _sent.clear();
}

void ChangeOutbox::Note(Vector3iD cell) {
    if (FromOthers::Now() && !_container->GameData()->IsPeer2PeerServer) return;
    std::lock_guard lock(_lock);
    _cells[cell] |= !FromOthers::Now();
}

bool ChangeOutbox::KeepsBack(Vector3iD cell, const BlockData& block) {
    std::lock_guard lock(_lock);
    if (const auto waiting = _cells.find(cell); waiting != _cells.end() && waiting->second) return true;
    const auto sent = _sent.find(cell);
    if (sent == _sent.end()) return false;
    if (sent->second.Block == block)
        _sent.erase(sent);
    else if (!_container->GameData()->IsPeer2PeerServer)
        sent->second.Others = block;
    return true;
}

void ChangeOutbox::ApplyOthers() {
    std::map<int16_t, WorldChangeEvent> events;
    {
        std::lock_guard lock(_lock);
        std::erase_if(_sent, [&](const auto& entry) {
            const auto& [cell, sent] = entry;
            if (_tick - sent.Tick < TicksUntilBack) return false;
            if (sent.Others) events[cell.Dim].Data.push_back({cell.Pos, *sent.Others});
            return true;
        });
    }
    for (auto& [dimension, event] : events) {
        event.Dimension = DimensionType(dimension);
        _container->Network()->Peer2PeerManager()->ClientRpc().World().OnEvent(event);
    }
}

void ChangeOutbox::Forget(Vector3iD cell) {
    std::lock_guard lock(_lock);
    _cells.erase(cell);
}

void ChangeOutbox::SendChanges() {
    std::unordered_map<Vector3iD, bool> cells;
    {
        std::lock_guard lock(_lock);
        cells.swap(_cells);
    }
    const bool isHost = _container->GameData()->IsPeer2PeerServer;
    std::unordered_map<Vector3iD, Sent> sent;
    std::map<int16_t, WorldChangeEvent> events;
    auto send = [](WorldChangeEvent& event) {
        if (!event.Data.empty()) event.Send();
        event.Data.clear();
    };
    for (const auto& [cell, isOwn] : cells) {
        const Chunk* chunk = _container->World()->GetChunk(cell.Pos, cell.Dim);
        if (!IsStable(chunk)) continue;  // whoever needs the column asks for it
        auto [found, isNew] = events.try_emplace(
            cell.Dim, WorldChangeEvent::Create(isHost ? GlobalTargets::Everyone : GlobalTargets::Others));
        WorldChangeEvent& event = found->second;
        event.Dimension = DimensionType(cell.Dim);
        event.Data.push_back({cell.Pos, chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(cell.Pos))});
        if (isOwn) sent[cell] = {event.Data.back().Block, _tick};
        if (event.Data.size() == MostCellsOfAnEvent) send(event);
    }
    for (auto& [dimension, event] : events) send(event);
    std::lock_guard lock(_lock);
    for (auto& [cell, change] : sent) _sent[cell] = change;
}

}  // namespace Vantor::Cubora
