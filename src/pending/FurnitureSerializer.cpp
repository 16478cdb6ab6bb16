/*
 * The constructor names itself to Pending and doesn't keep or open the string it receives.
 */
#include "ui/inventory/FurnitureSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

FurnitureSerializer::FurnitureSerializer(const std::string&) {
    Pending("FurnitureSerializer::FurnitureSerializer");
}

}  // namespace Vantor::Cubora
