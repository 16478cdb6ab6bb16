#pragma once
#include "ui/inventory/FurnitureSerializer.h"

namespace Vantor::Cubora {

// The furniture that comes with the game.
class EditorsFurnitureSerializer : public FurnitureSerializer {
public:
    EditorsFurnitureSerializer();
};

}  // namespace Vantor::Cubora
