#pragma once
#include <map>
#include <memory>
#include <mutex>

#include "entities/ai/spawning/GatheringEventSpawner.h"
#include "shared/types/BlockData.h"
#include "shared/types/SeasonEventType.h"

// The two kinds of a season's event. Each knows where its things lie; loaders tell it of stored ones on any thread.
namespace Vantor::Cubora {

class DropableItem;
class EventTraderLivingCreature;

// Items lie about, and a trader who stands nowhere takes them.
class ItemGatheringEvent : public GatheringEventSpawner {
public:
    ItemGatheringEvent(IServiceLocator& container, SeasonEventType season, ItemId itemId, uint8_t decorId);
    ~ItemGatheringEvent() override;

    void Start(INetworkPlayer* player) override;
    void RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos) override;

private:
    void OnGameInjected();
    void OnDropRemoved(DropableItem& drop);
    void SpawnDrop(Vector3i worldPos) override;
    std::optional<std::vector<Vector3i>> ItemsInRange(Vector3i playerChunkPos) override;

    const SeasonEventType _season;
    const ItemId _itemId;
    const uint8_t _decorId;
    std::unique_ptr<EventTraderLivingCreature> _traderBody;
    std::mutex _lock;
    std::map<Guid, Vector3i> _items;
};

// One gift box stands somewhere near, in one of the season's designs.
class BlockGatheringEvent : public GatheringEventSpawner {
public:
    static constexpr int Designs = 4;

    BlockGatheringEvent(IServiceLocator& container, SeasonEventType season, ItemId itemId, uint8_t firstDecorId);

    int Radius() const override { return 3; }
    int CanBeInRange() const override { return 1; }
    void Start(INetworkPlayer* player) override;
    void RegisterBlockFromSave(ItemId itemId, uint8_t decorId, Vector3i worldPos) override;

private:
    // On a worker.
    void OnBlockChanged(Chunk*, const std::vector<Vector3i>& positions, const std::vector<BlockData>& oldBlocks,
                        const std::vector<BlockData>& newBlocks);
    void SpawnBlock(Chunk& chunk, Vector3i localPos) override;
    std::optional<std::vector<Vector3i>> ItemsInRange(Vector3i playerChunkPos) override;

    const SeasonEventType _season;
    const ItemId _itemId;
    const uint8_t _firstDecorId;
    std::mutex _lock;
    std::vector<Vector3i> _blocks;
};

}  // namespace Vantor::Cubora
