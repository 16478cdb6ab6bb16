/*
 * Reports zero blocks for any furniture, so don't divide by this count.
 */
#include "ui/inventory/FurnitureInfo.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

int FurnitureInfo::BlocksCount() const {
    Pending("FurnitureInfo::BlocksCount");
    return 0;
}

}  // namespace Vantor::Cubora
