#pragma once
#include <array>

#include "shared/types/Configuration.h"

namespace Vantor::Cubora {

using namespace Orbweave;

/// What the world library is told of every block kind, and the boxes that blocks are drawn from. Both tables are built
/// on first use, from the block registry and the values stored here, and stay at their address.
class BlockMap {
public:
    using Configurations = std::array<Configuration, Configuration::Count>;
    using FaceConfigurations = std::array<FaceConfiguration, FaceConfiguration::Count>;

    static const Configurations& config();
    static const FaceConfigurations& face_config();
};

}  // namespace Vantor::Cubora
