/*
 * Copies a pattern into the record of a portal, and describes such a record as text.
 */
#include "world/processes/portals/PortalRecords.h"

#include <fmt/format.h>

#include "shared/util/EnumNames.h"
#include "world/processes/PortalData.h"
#include "world/processes/portals/PortalPatternSettings.h"

namespace Vantor::Cubora {

PortalData Utils::ToPortalData(const PortalPatternSettings& pattern, DimensionType dimension) {
    // The positions are taken as stored, so UpdatePositions has to run on the pattern first.
    // Entities isn't set here and starts with its default. Designated initializers must keep the
    // order of the struct's fields.
    return {.DimensionType = dimension,
            .Position = pattern.PortalPosition,
            .IsDirectionX = pattern.IsDirrectionX(),
            .PlayerPosition = pattern.PlayerPosition,
            .Corners = pattern.Corners};
}

std::string Utils::AsString(const PortalData& portal) {
    return fmt::format("Portal at {} in {}, along {}, player at {}, {} waiting", portal.Position.ToString(),
                       ToString(portal.DimensionType), portal.IsDirectionX ? 'x' : 'z',
                       portal.PlayerPosition.ToString(), portal.Entities.size());
}

}  // namespace Vantor::Cubora
