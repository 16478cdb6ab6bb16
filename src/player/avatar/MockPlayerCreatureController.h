#pragma once
#include "entities/ai/NoBrains.h"

namespace Vantor::Cubora {

// Fills the place of a creature's brains in a player's body, which needs none.
class MockPlayerCreatureController : public NoBrains {};

}  // namespace Vantor::Cubora
