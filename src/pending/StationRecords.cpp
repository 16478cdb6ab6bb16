/*
 * Returns an empty span of tile record rows, pointing at no storage.
 */
#include "pending/Pending.h"
#include "world/persistence/tiles/TileRecord.h"

namespace Vantor::Cubora {

std::span<const TileRecordRow> StationRecords() {
    Pending("StationRecords");
    return {};
}

}  // namespace Vantor::Cubora
