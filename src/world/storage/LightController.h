#pragma once

#include "shared/types/Direction.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

// Spreads the light through the world and turns levels into brightness.
class LightController {
public:
    explicit LightController(IServiceLocator* container);

    // The brightness of a face by block light and by sky light.
    struct RR {
        uint8_t Block = 0;
        uint8_t Sky = 0;

        // What is seen at this time of the day.
        uint8_t Visual(const IServiceLocator& container) const;
    };

    // Of the cell's face in a direction, or of the cell itself for None; p1 and p2 lead to the corner of an upper face.
    static RR GetLightIntensity(LightData originLightData, Direction dir, Vector3i pos, const Chunk* chunk, Vector3i p1,
                                Vector3i p2, const IServiceLocator& container);
};

}  // namespace Vantor::Cubora
