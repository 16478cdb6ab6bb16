#pragma once

#include <memory>

#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/ItemData.h"
#include "shared/types/NetRecords.h"

namespace Vantor::Orbweave {
struct MinigameBlockData;
struct MinigameItem;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

struct AABBRaycastResult;
class Item;

// Between the game's own types and the records that are stored and sent. Any thread.
class DataMapper {
public:
    static Vector3f Convert(Engine::Vector3 vector) { return {vector.x, vector.y, vector.z}; }
    static Engine::Vector3 Convert(Vector3f vector) { return {vector.x, vector.y, vector.z}; }

    // A planned block keeps its id. Signal power and contents aren't carried.
    static NetBlockData Convert(const BlockData& cell, int64_t tick);
    static BlockData Convert(const NetBlockData& data);

    // Without the cell that was hit.
    static NetAABBRaycastResult Convert(const AABBRaycastResult& hit);  // spare
    static AABBRaycastResult Convert(const NetAABBRaycastResult& hit);  // spare

    // No item and the empty slot stand for each other. What the catalogue doesn't know is no item.
    static ItemData Convert(const Item* item);
    static std::shared_ptr<Item> Convert(const ItemData& data);

    static MinigameItem ConvertToMinigameItem(const Item& item);
    // So many of that kind; null for air and for what the catalogue doesn't know.
    static std::shared_ptr<Item> CreateItem(const MinigameItem& record, int count);

    // As the game sees the cell: a planned block is air.
    static MinigameBlockData ConvertToMinigameBlock(const BlockData& cell);
};

}  // namespace Vantor::Cubora
