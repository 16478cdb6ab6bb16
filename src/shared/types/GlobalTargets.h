/*
 * Names the groups of receivers to choose from; a zeroed value means everyone.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(GlobalTargets, int32_t, Everyone = 0, OnlyServer = 1, AllClients = 2, Others = 3)

}  // namespace Vantor::Orbweave
