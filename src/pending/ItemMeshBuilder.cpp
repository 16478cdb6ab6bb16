/*
 * Construction only notes itself in the log and sets up nothing more in its body.
 */
#include "world/render/ItemMeshBuilder.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ItemMeshBuilder::ItemMeshBuilder() {
    Pending("ItemMeshBuilder::ItemMeshBuilder");
}

}  // namespace Vantor::Cubora
