/*
 * The comparison reads neither the chunks nor the number and answers false for every input.
 */
#include "world/generation/OvalHelper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool OvalHelper::GreaterThen(Chunk2i, Chunk2i, float) {
    Pending("OvalHelper::GreaterThen");
    return false;
}

}  // namespace Vantor::Cubora
