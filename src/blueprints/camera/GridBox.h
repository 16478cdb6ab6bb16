#pragma once
#include "engine/graphics/Mesh.h"

namespace Vantor::Cubora {

// A box around the origin, a little larger than `size`. Its faces repeat the picture once a cell; its edges are beams
// in the colour of the picture's corner, and once more a sub-mesh of their own.
Engine::Ref<Engine::Mesh> MakeGridBox(Engine::Vector3 size);

}  // namespace Vantor::Cubora
