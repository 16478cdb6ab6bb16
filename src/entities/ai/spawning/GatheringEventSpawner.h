#pragma once

#include <optional>
#include <vector>
#include "engine/core/Event.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class EventTraderBrains;
class INetworkPlayer;
class IServiceLocator;

// Scatters the things of a seasonal event around the player, one a chunk, and tops them up as the player travels. The
// event says what they are, and remembers them. Main thread.
class GatheringEventSpawner : public Engine::Subscriber {
public:
    explicit GatheringEventSpawner(IServiceLocator& container) : ServiceLocator(&container) {}
    virtual ~GatheringEventSpawner() = default;

    EventTraderBrains* EventTrader = nullptr;

    // In chunks.
    virtual int Radius() const { return 2; }
    int Size() const { return 2 * Radius() + 1; }
    // How many things are wanted there.
    virtual int CanBeInRange() const { return Size() * Size() / 4; }
    bool InRange(Vector3i blockWorldPos, Vector3i playerChunkPos) const;

    // Nothing without a player.
    virtual void Start(INetworkPlayer* player);
    virtual void RegisterBlockFromSave(ItemId itemId, uint8_t decorId, Vector3i worldPos) {}
    virtual void RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos) {}

protected:
    virtual void OnGameEjected();
    // Both are called for each place; an event minds one of them.
    virtual void SpawnBlock(Chunk& chunk, Vector3i localPos) {}
    virtual void SpawnDrop(Vector3i worldPos) {}
    // Without an answer nothing is topped up.
    virtual std::optional<std::vector<Vector3i>> ItemsInRange(Vector3i playerChunkPos) { return {}; }

    // Null once the game is left.
    IServiceLocator* ServiceLocator;
    INetworkPlayer* Player = nullptr;

private:
    void OnWorldBuilded();
    void OnPlayerChunkPosChange(INetworkPlayer*, Vector3i oldCorner, Vector3i newCorner);
    // The corners of the chunks in range, but for those that `skip` names by their offset in chunks.
    template <class Skip>
    std::vector<Vector2i> ChunksAround(Vector3i corner, Skip skip) const;
    void Place(std::vector<Vector3i> inRange, const std::vector<Vector2i>& candidates, int count);
    std::optional<Vector3i> PlaceIn(Vector2i corner);
};

}  // namespace Vantor::Cubora
