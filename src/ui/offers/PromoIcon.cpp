/*
 * Shows a promotion's picture, fills it in on appearing and opens the promotion's panel on a
 * click. Show must have stored the data before a click, since OpenPanel reads it without a check.
 */
#include "ui/offers/PromoIcon.h"

#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/offers/PromoPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PromoIcon);

void PromoIcon::Fields(Engine::FieldList& fields) {
    fields("button", _button)("image", _image);
}

void PromoIcon::OnCreate() {
    _button->clicked.Add(this, &PromoIcon::OpenPanel);
}

void PromoIcon::Show(std::shared_ptr<PromoData> promoData, bool enabled) {
    _promoData = std::move(promoData);
    _image->SetSprite(_promoData->Icon);
    // Must come before SetActive, as OnEnable starts the animation from the present fill. An icon
    // already visible keeps its fill and doesn't flicker.
    if (!GetObject().ActiveSelf()) _image->SetFillAmount(0);
    GetObject().SetActive(enabled);
}

Engine::Routine PromoIcon::PlayAppearAnimation() {
    constexpr float FillOfAFrame = 0.1f;
    while (_image->FillAmount() < 1) {
        co_yield Engine::NextFrame;
        // Adds a tenth per frame, so an empty picture takes about ten frames; the cap ends the
        // loop at exactly 1.
        _image->SetFillAmount(std::min(_image->FillAmount() + FillOfAFrame, 1.0f));
    }
}

void PromoIcon::OpenPanel() {
    FirebaseAnalyticsController::Instance().SendPromo(_promoData->PromoName);
    GameAnalyticsController::Instance().SendPromoIconClicked(_promoData->PromoName);
    UIManager::Instance().Show(PanelType::PromoPanel, std::make_shared<PromoPanelOptions>(*_promoData));
}

}  // namespace Vantor::Cubora
