/*
 * Keeps columns loaded for the guests of a hosted world. OnTick gathers the guests' columns and up
 * to four changed ones that aren't stable yet, and stops there if neither list differs from the
 * last tick's. Otherwise it asks the generator for what is needed and not yet in `_kept`, and
 * releases what has been left behind. Where this device isn't the host both lists are empty, so
 * everything kept is let go.
 */
#include "world/generation/GuestLand.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/GeneratorBase.h"
#include "world/storage/CellChanges.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int64_t Square(int64_t value) {
    return value * value;
}

// Squared distances in columns, with the ring. Whoever walks back and forth over an edge lets none go.
constexpr int64_t NeededWithin = 37, KeptWithin = 50;
// 37 is 6² + 1²: the column 6 ahead and 1 aside is still needed, the one at 5 and 4 (41) isn't.
// Both limits are worked out for this Reach and must change with it.
static_assert(GuestLand::Reach == 5);
constexpr size_t MostChangedAtOnce = 4;

// Another dimension is farther than either limit. The difference is taken in 64 bits, as that of
// two ints may not fit an int.
int64_t SquareDistance(Chunk2i a, Chunk2i b) {
    if (a.Dimension != b.Dimension) return INT64_MAX;
    return Square((int64_t{a.Pos.x} - b.Pos.x) / Chunk::SIZE_X) + Square((int64_t{a.Pos.z} - b.Pos.z) / Chunk::SIZE_Z);
}

}  // namespace

GuestLand::GuestLand(IServiceLocator& container, GeneratorBase& generator)
    : _container(container), _generator(generator) {
    container.EngineEvents()->OnTick().Subscribe(this, &GuestLand::OnTick);
    container.EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
}

// Only where the host is himself: creatures move in his dimension alone, and would be lost in another.
std::vector<Chunk2i> GuestLand::PlacesOfGuests() const {
    std::vector<Chunk2i> places;
    const INetworkPlayer* self = _container.LocalPlayer().Get();
    for (const INetworkPlayer* player : Engine::Need(_container.Network()->PlayerManager()).GetPlayersHere()) {
        const Orbweave::PlayerData* record = player->PlayerData();
        // A guest at exactly zero counts as not placed yet, so no land is loaded around the origin
        // for him.
        const bool isPlaced = player->TrPosition() != Engine::Vector3::Zero;
        if (player != self && record && isPlaced)
            places.push_back(
                BlockHelper::WorldToChunk2iPosition(player->CurrentPosChunk(), int16_t(record->DimensionType)));
    }
    return places;
}

// What comes while a column is being loaded may be too late for it.
std::vector<Chunk2i> GuestLand::WriteLateChanges() {
    DiffController& recorded = *_container.GameData()->Diffs;
    std::vector<Chunk2i> missing;
    for (const Chunk2i column : recorded.Columns()) {
        Chunk* chunk = _container.World()->GetChunk(column);
        if (!IsStable(chunk)) {
            if (missing.size() < MostChangedAtOnce) missing.push_back(column);
        } else if (chunk->State().IsBiomeInited()) {
            // Copied before the record is reset. A stable column without its biome skips this,
            // keeps its record and is tried again on the next tick.
            std::vector<CellChange> changes;
            for (const ChunkDiff& diff : recorded.GetDiffs(column))
                changes.push_back({{diff.WorldPos, column.Dimension}, diff.Found, diff.Block});
            recorded.ResetDiffs(column);
            CellChanges::Write(changes);
            chunk->ApplyDiffs();
        }
    }
    return missing;
}

void GuestLand::OnTick(int64_t) {
    const bool isHost = Rules::IsHost(*_container.GameData());
    auto places = isHost ? PlacesOfGuests() : std::vector<Chunk2i>();
    const auto changed = isHost ? WriteLateChanges() : std::vector<Chunk2i>();
    // While guests are returning, last tick's places stay in the list and go back into `_places`,
    // so their land is kept from tick to tick.
    if (isHost && Peer2PeerManager::Current().AreGuestsReturning())
        for (const Chunk2i place : _places)
            if (std::ranges::find(places, place) == places.end()) places.push_back(place);
    if (places == _places && changed == _changed) return;
    _places = places;
    _changed = changed;

    std::unordered_set<Chunk2i, ColumnHash> needed(changed.begin(), changed.end());
    constexpr int Side = Reach + 1;
    for (const Chunk2i place : places)
        for (int x = -Side; x <= Side; x++)
            for (int z = -Side; z <= Side; z++)
                if (x * x + z * z <= NeededWithin)
                    needed.emplace(place.Pos + Vector2i(x, z) * Chunk::SIZE_X, place.Dimension);
    std::vector<Chunk2i> left;
    // A kept column at 7 and 0 (49) from a guest stays, though it wouldn't be asked for anew; one
    // at 6 and 4 (52) goes if no other place is near and no changes wait for it.
    std::erase_if(_kept, [&](Chunk2i column) {
        const auto isNear = [&](Chunk2i place) { return SquareDistance(place, column) <= KeptWithin; };
        if (needed.contains(column) || std::ranges::any_of(places, isNear)) return false;
        left.push_back(column);
        return true;
    });
    // Leaves in `needed` what is new to `_kept`. It must follow the sweep above, which finds a
    // changed column far from the guests by this set alone.
    std::erase_if(needed, [&](Chunk2i column) { return !_kept.insert(column).second; });
    _generator.BuildOrKeepChunks({needed.begin(), needed.end()});
    if (!left.empty()) _generator.ClearDontDestroyChunks(left);
}

}  // namespace Vantor::Cubora
