#pragma once
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

// A straight part of a beacon's beam; coloured glass begins a new one.
struct BeamData {
    Engine::Color32 Color;
    Orbweave::Vector3iD StartPos;
    int Length = 0;
    bool IsMain = false;  // the one that begins at the beacon

    bool operator==(const BeamData&) const = default;
};

struct BeaconExtraParams {
    std::vector<BeamData> BeamDatas;  // from the beacon upwards
};

}  // namespace Vantor::Cubora
