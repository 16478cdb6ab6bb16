#pragma once
#include <cstdint>
#include <string>

#include "network/webapi/SharedBlueprintInfo.h"

namespace Vantor::Cubora {

// A stored structure that is built block by block.
class Blueprint {
public:
    // Quarter turns about the vertical axis.
    enum class Rotation : uint8_t { Degree0 = 0, Degree90 = 1, Degree180 = 2, Degree270 = 3 };

    // The server's id of a shared one, else the device's own.
    std::string Uid() const;

    Orbweave::ClientSharedBlueprintInfo SharedInfo;
};

}  // namespace Vantor::Cubora
