#include "ui/ILocalizationController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::string ILocalizationController::GetSearchName(const Item&) const {
    Pending("ILocalizationController::GetSearchName");
    return {};
}

}  // namespace Vantor::Cubora
