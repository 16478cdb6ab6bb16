/*
 * Fits the overlay's parent to the screen's safe area once, then to the banner, at creation and
 * again whenever the banner's appearing changes.
 */
#include "ui/map/MinimapCanvas.h"

#include "services/AdvertisingController.h"
#include "ui/ScreenHelpers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MinimapCanvas);

void MinimapCanvas::Fields(Engine::FieldList& fields) {
    fields("parent", _parent);
}

void MinimapCanvas::OnCreate() {
    AdvertisingController::Instance().OnBannerAppearingChanged.Add(this, &MinimapCanvas::AdjustForBanner);
    Helper::AdjustRectTransformForSafeArea(*_parent);
    AdjustForBanner();
}

void MinimapCanvas::AdjustForBanner() {
    Helper::AdjustRectTransformForBanner(*_parent);
}

}  // namespace Vantor::Cubora
