#pragma once
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Which kinds of creatures belong together.
namespace Helper {

EntityId GetChildFromAdultID(EntityId adult);
// A young trader takes up any trade.
EntityId GetAdultFromChildID(EntityId child);  // spare
bool IsChildEntity(EntityId id);
bool IsSpectator(EntityId id);

}  // namespace Helper

}  // namespace Vantor::Cubora
