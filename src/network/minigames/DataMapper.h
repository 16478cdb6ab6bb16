#pragma once

#include <memory>

#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/ItemData.h"
#include "shared/types/NetRecords.h"

namespace Vantor::Orbweave {
struct MinigameItem;
}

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
    static NetAABBRaycastResult Convert(const AABBRaycastResult& hit);
    static AABBRaycastResult Convert(const NetAABBRaycastResult& hit);

    // No item and the empty slot stand for each other. What the catalogue doesn't know is no item.
    static ItemData Convert(const Item* item);
    static std::shared_ptr<Item> Convert(const ItemData& data);

    static MinigameItem ConvertToMinigameItem(const Item& item);
};

}  // namespace Vantor::Cubora
