#include "tileentities/SignManager.h"

#include "player/building/Is.h"

namespace Vantor::Cubora {

bool SignManager::CanSetSignTo(ItemId blockId) {
    using enum ItemId;
    return !Is::OneOf(blockId, Bed, Dandelion, Flower, Snow, Wooden_Trapdoor, Lily_Pad, Iron_Trapdoor, Carpet,
                      Sunflower) &&
           !Is::FenceGate(blockId);
}

}  // namespace Vantor::Cubora
