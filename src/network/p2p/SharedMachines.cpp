/*
 * Settles what self-working machines hold between the host and the guests of a hosted world. A
 * change restarts the host's wait for that place, Step sends the first record once the wait is
 * over, and the return of the host's own event to OnRecord sets off the second or ends the entry.
 * A guest keeps a place in _unchanged from one record to the next, unless OnChange takes it out.
 */
#include "network/p2p/SharedMachines.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr double SecondsAfterAChange = 0.5;

static bool IsHostOfMachines() {
    return IServiceLocator::Current().GameData()->IsPeer2PeerServer;
}

void SharedMachines::Clear() {
    _records.clear();
    _unchanged.clear();
}

void SharedMachines::OnChange(Vector3i place, ItemId block) {
    _unchanged.erase(place);
    if (!IsHostOfMachines()) return;
    Record& record = _records[place];
    record.Block = block;
    // IsUnderway is left as it is: if an earlier record is still on its way, Step holds the new
    // one back until OnRecord clears the flag.
    record.TimesSent = 0;
    record.Due = Engine::Clock::Stopwatch() + SecondsAfterAChange;
}

bool SharedMachines::OnRecord(Vector3i place) {
    // insert fails when the place is there already, so the first record after a change gives false
    // and the next one true.
    if (!IsHostOfMachines()) return !_unchanged.insert(place).second;
    const auto found = _records.find(place);
    if (found == _records.end()) return false;
    Record& record = found->second;
    record.IsUnderway = false;
    if (record.TimesSent == 2 || (record.TimesSent == 1 && !Send(place, record))) _records.erase(found);
    return false;
}

void SharedMachines::Step() {
    if (_records.empty() || !RelayNetwork::IsConnected()) return;
    const double now = Engine::Clock::Stopwatch();
    IWorld& world = *IServiceLocator::Current().World();
    for (auto entry = _records.begin(); entry != _records.end();) {
        Record& record = entry->second;
        const BlockDataPosition cell = world.CellAt({entry->first, int16_t(DimensionType::Upper)});
        const bool isDue = cell.Chunk && record.TimesSent == 0 && !record.IsUnderway && now >= record.Due;
        if (isDue && record.Block == ItemId::Void) record.Block = cell.BlockData().InnerItemId();
        entry = isDue && !Send(entry->first, record) ? _records.erase(entry) : std::next(entry);
    }
}

// False when it stands there no more.
bool SharedMachines::Send(Vector3i place, Record& record) {
    auto data = DiffController::SerializeTile(record.Block, place, IServiceLocator::Current());
    if (!data) return false;
    auto event = ResponseTileEvent::Create(GlobalTargets::Everyone);
    event.X = place.x;
    event.Y = place.y;
    event.Z = place.z;
    event.TileData = std::move(*data);
    event.Send();
    record.TimesSent++;
    record.IsUnderway = true;
    return true;
}

}  // namespace Vantor::Cubora
