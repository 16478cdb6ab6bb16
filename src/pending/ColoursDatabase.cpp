/*
 * Adds no entries to the field list it receives.
 */
#include "ui/ColoursDatabase.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ColoursDatabase::Fields(Engine::FieldList&) {
    Pending("ColoursDatabase::Fields");
}

}  // namespace Vantor::Cubora
