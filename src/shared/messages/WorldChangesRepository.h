#pragma once

#include <mutex>
#include <unordered_map>

#include "shared/messages/MinigameRecords.h"
#include "shared/types/DimensionType.h"
#include "shared/types/Guid.h"

namespace Vantor::Orbweave {

// The key of a chunk column.
struct ComplexFilter {
    int64_t Filter = 0;  // x of the column's first block in the high 32 bits, z in the low ones
    uint8_t Dimension = 0;

    ComplexFilter() = default;
    // The column of a place.
    ComplexFilter(float worldX, float worldZ, uint8_t dimension);

    int32_t GetHashCode() const;
    friend constexpr bool operator==(const ComplexFilter&, const ComplexFilter&) = default;
};

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::ComplexFilter> {
    size_t operator()(const Vantor::Orbweave::ComplexFilter& key) const {
        return static_cast<uint32_t>(key.GetHashCode());
    }
};

namespace Vantor::Orbweave {

// How one chunk column differs from the column as generated.
struct WorldChagesData {
    using Drop = std::pair<Vector3i, MinigameItem>;

    std::unordered_map<Vector3i, BlockState> Blocks;
    std::unordered_map<Guid, Drop> Items;  // lying around
};

// How a minigame's world differs from the world as generated. Any thread may call it.
class WorldChangesRepository {
public:
    using Blocks = decltype(WorldChagesData::Blocks);
    using Items = decltype(WorldChagesData::Items);
    using Drop = WorldChagesData::Drop;

    // Replaces what is known of the column that the first entry lies in; does nothing without entries.
    void Update(DimensionType dimension, Blocks blocks, Items items);
    // The same for a column that may be as generated; returns what was known.
    WorldChagesData Replace(const ComplexFilter& column, WorldChagesData changes);
    // A block that is as generated again is no longer a change.
    void SetBlock(Vector3i position, const MinigameBlock& reference, const MinigameBlock& current,
                  DimensionType dimension);
    // Throws ArgumentError when the column has the item already.
    void AddDrop(Vector3i position, const Guid& guid, const MinigameItem& item, const ComplexFilter& column);
    bool RemoveDrop(const Guid& guid);

    bool TryGetItem(const Guid& guid, Drop& drop) const;
    bool ContainsBlock(Vector3i position, DimensionType dimension, MinigameBlock& block) const;

private:
    mutable std::mutex _lockObj;
    std::unordered_map<ComplexFilter, WorldChagesData> _changes;
};

}  // namespace Vantor::Orbweave
