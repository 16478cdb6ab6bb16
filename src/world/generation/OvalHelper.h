#pragma once
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

namespace OvalHelper {

// In another dimension, or further away than the loaded area of side `dist` reaches.
bool GreaterThen(Chunk2i centralPos, Chunk2i pos, float dist);

}  // namespace OvalHelper

}  // namespace Vantor::Cubora
