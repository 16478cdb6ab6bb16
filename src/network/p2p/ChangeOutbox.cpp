#include "network/p2p/ChangeOutbox.h"

#include <algorithm>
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
#include "network/transport/RelayNetwork.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr size_t MostCellsOfAnEvent = 4096;
constexpr int64_t TicksUntilRepeated = 10;

void ChangeOutbox::Open() {
    _container->EngineEvents()->OnTick().Subscribe(this, [this](int64_t tick) {
        _tick = tick;
        ApplyRepeated();
        SendChanges();
        _deeds.OnAllSent();
    });
    _current = this;
}

void ChangeOutbox::Close() {
    if (_current.exchange(nullptr) != this) return;
    DropSubscriptions();
    ForgetSent();
    std::lock_guard lock(_lock);
    _cells.clear();
    _held.clear();
}

void ChangeOutbox::ForgetSent() {
    _eventsSent = _eventsHeard = 0;
    _deeds.Clear();
    std::lock_guard lock(_lock);
    _sent.clear();
}

void ChangeOutbox::Note(Vector3iD cell) {
    if (FromOthers::Now() && !_container->GameData()->IsPeer2PeerServer) return;
    std::lock_guard lock(_lock);
    if (FromOthers::Now() || !_held.contains(cell)) _cells[cell] |= !FromOthers::Now();
}

void ChangeOutbox::Hold(Vector3iD cell) {
    std::lock_guard lock(_lock);
    _held[cell] = false;
}

bool ChangeOutbox::Release(Vector3iD cell) {
    {
        std::lock_guard lock(_lock);
        const auto held = _held.extract(cell);
        if (held && held.mapped()) return false;
    }
    Note(cell);
    return true;
}

// --- What others did

bool ChangeOutbox::IsAhead(Vector3iD cell) {
    std::lock_guard lock(_lock);
    return IsAheadLocked(cell);
}

bool ChangeOutbox::IsAheadLocked(Vector3iD cell) const {
    if (const auto waiting = _cells.find(cell); waiting != _cells.end() && waiting->second) return true;
    const auto found = _sent.find(cell);
    return found != _sent.end() && found->second.Event > _eventsHeard;
}

bool ChangeOutbox::KeepsBack(Vector3iD cell, const BlockData& block, bool isRepetition) {
    std::lock_guard lock(_lock);
    if (const auto held = _held.find(cell); held != _held.end()) held->second = true;
    if (IsAheadLocked(cell)) return true;
    const auto found = _sent.find(cell);
    if (!isRepetition) {
        _sent[cell] = {block, 0};
        return false;
    }
    if (found == _sent.end()) return false;
    if (found->second.Block == block)
        _sent.erase(found);
    else
        found->second.Repeated = block;
    return true;
}

void ChangeOutbox::ApplyRepeated() {
    const bool isHost = _container->GameData()->IsPeer2PeerServer;
    std::map<int16_t, WorldChangeEvent> events;
    {
        std::lock_guard lock(_lock);
        for (auto entry = _sent.begin(); entry != _sent.end();) {
            auto& [cell, sent] = *entry;
            const bool isBack = sent.Event <= _eventsHeard;
            if (isBack && sent.Until == 0) sent.Until = isHost ? _tick : _tick + TicksUntilRepeated;
            const bool isOver = isBack && _tick >= sent.Until;
            if (isOver && sent.Repeated) events[cell.Dim].Data.push_back({cell.Pos, *sent.Repeated});
            entry = isOver ? _sent.erase(entry) : std::next(entry);
        }
    }
    for (auto& [dimension, event] : events) {
        event.Dimension = DimensionType(dimension);
        event.Targets = Repetition;
        _container->Network()->Peer2PeerManager()->ClientRpc().World().OnEvent(event);
    }
}

void ChangeOutbox::OnOwnHeard(const WorldChangeEvent& event) {
    _eventsHeard = std::min(_eventsHeard + 1, _eventsSent);
    if (_deeds.HasRivals()) _container->Network()->Peer2PeerManager()->SendWithRecord();
    std::vector<Vector3iD> places;
    for (const auto& change : event.Data) places.emplace_back(change.WorldPos, int16_t(event.Dimension));
    for (const auto& [place, mine, theirs] : _deeds.OnOwn(_eventsHeard, places)) {
        WorldEventController::Write(BlockHelper::WorldToChunk2iPosition(place.Pos, place.Dim), {{place.Pos, theirs}});
        Note(place);
    }
}

// --- What this device tells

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
    std::unordered_map<Vector3iD, BlockData> sent;
    std::map<std::pair<int16_t, GlobalTargets>, WorldChangeEvent> events;
    const bool isHeard = RelayNetwork::ConnectionId() != 0;
    if (std::ranges::any_of(cells, [](const auto& cell) { return cell.second; }))
        _container->Network()->Peer2PeerManager()->SendWithRecord();
    auto send = [&](WorldChangeEvent& event) {
        if (event.Data.empty()) return;
        if (isHeard && event.Targets == GlobalTargets::Everyone) _eventsSent++;
        event.Send();
        event.Data.clear();
    };
    for (const auto& [cell, isOwn] : cells) {
        const Chunk* chunk = _container->World()->GetChunk(cell.Pos, cell.Dim);
        if (!IsStable(chunk)) continue;  // whoever needs the column asks for it
        const GlobalTargets targets = isOwn ? GlobalTargets::Everyone : Repetition;
        auto [found, isNew] = events.try_emplace({cell.Dim, targets}, WorldChangeEvent::Create(targets));
        WorldChangeEvent& event = found->second;
        event.Dimension = DimensionType(cell.Dim);
        event.Data.push_back({cell.Pos, chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(cell.Pos))});
        if (isOwn) sent[cell] = event.Data.back().Block;
        if (event.Data.size() == MostCellsOfAnEvent) send(event);
    }
    for (auto& [address, event] : events) send(event);
    std::lock_guard lock(_lock);
    for (auto& [cell, change] : sent) {
        _sent[cell] = {change, _eventsSent};
        if (isHeard) _deeds.OnSent(cell, _eventsSent);
    }
}

}  // namespace Vantor::Cubora
