#include "network/p2p/SharedFurnaces.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

constexpr double SecondsAfterAChange = 0.5;

static bool IsHostOfFurnaces() {
    return IServiceLocator::Current().GameData()->IsPeer2PeerServer;
}

void SharedFurnaces::Clear() {
    _records.clear();
    _unchanged.clear();
}

void SharedFurnaces::OnChange(Vector3i place) {
    _unchanged.erase(place);
    if (!IsHostOfFurnaces()) return;
    Record& record = _records[place];
    record.TimesSent = 0;
    record.Due = Engine::Clock::Stopwatch() + SecondsAfterAChange;
}

bool SharedFurnaces::OnRecord(Vector3i place) {
    if (!IsHostOfFurnaces()) return !_unchanged.insert(place).second;
    const auto found = _records.find(place);
    if (found == _records.end()) return false;
    Record& record = found->second;
    record.IsUnderway = false;
    if (record.TimesSent == 2 || (record.TimesSent == 1 && !Send(place, record))) _records.erase(found);
    return false;
}

void SharedFurnaces::Step() {
    if (_records.empty() || !RelayNetwork::IsConnected()) return;
    const double now = Engine::Clock::Stopwatch();
    for (auto entry = _records.begin(); entry != _records.end();) {
        Record& record = entry->second;
        const bool isDue = record.TimesSent == 0 && !record.IsUnderway && now >= record.Due;
        entry = isDue && !Send(entry->first, record) ? _records.erase(entry) : std::next(entry);
    }
}

// False when no furnace stands there any more.
bool SharedFurnaces::Send(Vector3i place, Record& record) {
    auto data = DiffController::SerializeTile(ItemId::Furnace, place, IServiceLocator::Current());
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
