/*
 * Both text lookups return an empty string after noting the call, so a caller receives valid but
 * blank text.
 */
#include "ui/ILocalizationController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::string ILocalizationController::GetDescription(ItemId, uint8_t, bool) const {
    Pending("ILocalizationController::GetDescription");
    return {};
}
std::string ILocalizationController::GetRandomWorldName() const {
    Pending("ILocalizationController::GetRandomWorldName");
    return {};
}

}  // namespace Vantor::Cubora
