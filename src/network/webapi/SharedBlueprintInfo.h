#pragma once
#include "network/webapi/SharedInfo.h"

namespace Vantor::Orbweave {

// A blueprint in the server's catalogue.
struct SharedBlueprintInfo : SharedInfo {};

// Where a blueprint on this device came from.
struct ClientSharedBlueprintInfo : SharedBlueprintInfo {
    SharedWorldSortType SharingType = SharedWorldSortType::None;
};

}  // namespace Vantor::Orbweave
