/*
 * Returns false for any device after calling Pending.
 */
#include "world/blocks/Block.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Block::IsGoodDevice() {
    Pending("Block::IsGoodDevice");
    return false;
}

}  // namespace Vantor::Cubora
