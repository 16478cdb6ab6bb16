#pragma once
#include <memory>

#include "frame/panels/PanelOptions.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Blueprint;

struct BlueprintBuiltPanelParams : PanelOptions {
    std::shared_ptr<Cubora::Blueprint> Blueprint;
    // The lowest corner and the extent of the building's box.
    Orbweave::Vector3i PlayerPos, PlayerSize;
    bool InstantBuild = false;
};

}  // namespace Vantor::Cubora
