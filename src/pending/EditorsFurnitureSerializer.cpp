/*
 * Constructs its FurnitureSerializer base first and then passes its own name to Pending.
 */
#include "ui/inventory/EditorsFurnitureSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EditorsFurnitureSerializer::EditorsFurnitureSerializer() : FurnitureSerializer("") {
    Pending("EditorsFurnitureSerializer::EditorsFurnitureSerializer");
}

}  // namespace Vantor::Cubora
