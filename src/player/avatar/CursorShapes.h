#pragma once
#include <optional>
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

// The box that the cursor shows for a cell, from the cell's centre; none for a direction that the block can't face.
std::optional<Engine::Box> CursorBoxOf(const Orbweave::BlockData& cell);

}  // namespace Vantor::Cubora
