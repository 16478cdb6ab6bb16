/*
 * Calls Pending for a show request and leaves the promo data unread.
 */
#include "ui/menu/PromoIcon.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PromoIcon::Show(std::shared_ptr<PromoData>, bool) {
    Pending("PromoIcon::Show");
}

}  // namespace Vantor::Cubora
