#pragma once
#include "network/p2p/GlobalCallbacks.h"

namespace Vantor::Cubora {

// What a guest tells the host and the others.
class ClientCallbacks : public GlobalCallbacks {};

}  // namespace Vantor::Cubora
