/*
 * Shows one promotion, with a button to its shop and one to leave, and reports the showing and
 * either click. The advertising banner is hidden in Open and brought back in Close, so the two
 * belong together.
 */
#include "ui/offers/PromoPanel.h"

#include "engine/platform/Device.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PromoPanel);

void PromoPanel::Fields(Engine::FieldList& fields) {
    fields("promoButton", _promoButton)("closeButton", _closeButton)("promoImage", _promoImage);
}

void PromoPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    const auto given = Options<PromoPanelOptions>();
    if (!given) return LogWrongOptions(nullptr);
    const PromoData& promotion = given->Promotion;
    _promoImage->SetSprite(promotion.Sprite);
    // The promotion is captured as a copy, so the click doesn't depend on the options still being
    // there. This button leaves the panel open.
    _promoButton->clicked.Add(WhileOpen(), [promotion] {
        Engine::Device::OpenInBrowser(promotion.ShopUrl);
        GameAnalyticsController::Instance().SendPromoClicked(promotion.PromoName);
    });
    _closeButton->clicked.Add(WhileOpen(), [name = promotion.PromoName] {
        GameAnalyticsController::Instance().SendPromoClosed(name);
        GoBack();
    });
    GameAnalyticsController::Instance().SendPromoIconShown(promotion.PromoName);
    AdvertisingController::Instance().HideBanner(true);
}

void PromoPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    AdvertisingController::Instance().ShowBanner(true);
}

}  // namespace Vantor::Cubora
