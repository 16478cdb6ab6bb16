/*
 * Carries a promotion to its panel: whoever opens the panel wraps the data in PromoPanelOptions.
 */
#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "services/liveops/IPromoManager.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct PromoPanelOptions : PanelOptions {
    // Takes the promotion by value and moves it in, so the panel has its own copy whatever becomes
    // of the caller's.
    explicit PromoPanelOptions(PromoData promotion) : Promotion(std::move(promotion)) {}
    PromoData Promotion;
};

// The picture of another product, and the way to its store.
class PromoPanel : public Panel {
public:
    PromoPanel() : Panel(PanelType::PromoPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    Engine::Ref<Engine::Button> _promoButton, _closeButton;
    Engine::Ref<Engine::Image> _promoImage;
};

}  // namespace Vantor::Cubora
