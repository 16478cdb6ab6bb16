/*
 * Says that no horse is saddled, whatever the instance holds.
 */
#include "entities/catalogue/Animals.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Horse::IsSaddled() const {
    Pending("Horse::IsSaddled");
    return false;
}

}  // namespace Vantor::Cubora
