#include "entities/ai/CreatureBrains.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void CreatureBrains::Clear() {
    Pending("CreatureBrains::Clear");
}

}  // namespace Vantor::Cubora
