#pragma once
#include <string>

#include "network/webapi/SharedBlueprintInfo.h"

namespace Vantor::Cubora {

// A stored structure that is built block by block.
class Blueprint {
public:
    // The server's id of a shared one, else the device's own.
    std::string Uid() const;

    Orbweave::ClientSharedBlueprintInfo SharedInfo;
};

}  // namespace Vantor::Cubora
