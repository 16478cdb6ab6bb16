#pragma once
#include <memory>

#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

class Blueprint;

// For the panels that name, show or place one blueprint.
struct BlueprintOptions : PanelOptions {
    std::shared_ptr<Cubora::Blueprint> Blueprint;

    explicit BlueprintOptions(std::shared_ptr<Cubora::Blueprint> blueprint) : Blueprint(std::move(blueprint)) {}
};

using PlaceBlueprintOptions = BlueprintOptions;

}  // namespace Vantor::Cubora
