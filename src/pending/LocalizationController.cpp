/*
 * Construction loads nothing, and the UIElement lookup notes the call and returns an empty string,
 * whatever element is asked for.
 */
#include "ui/LocalizationController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

LocalizationController::LocalizationController() {
    Pending("LocalizationController::LocalizationController");
}
std::string LocalizationController::GetDescription(UIElement, bool) const {
    Pending("LocalizationController::GetDescription");
    return {};
}

}  // namespace Vantor::Cubora
