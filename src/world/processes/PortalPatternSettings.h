#pragma once
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// The frame of a portal in one orientation, as it was last found or built.
class PortalPatternSettings {
public:
    virtual ~PortalPatternSettings() = default;

    // Whether the frame lies in the plane of x and y.
    virtual bool IsDirrectionX() const = 0;

    Orbweave::Vector3i PlayerPosition;        // where an arriving player is put
    Orbweave::Vector3i PortalPosition;        // the frame block under the middle of the bottom inner row
    std::vector<Orbweave::Vector3i> Corners;  // the inner ones
};

}  // namespace Vantor::Cubora
