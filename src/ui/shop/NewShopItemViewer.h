#pragma once
#include "network/webapi/ShopItem.h"
#include "ui/inventory/slots/SelectableItemViewer.h"

namespace Vantor::Cubora {

// An offer of a shop, with its price.
class NewShopItemViewer : public SelectableItemViewer {
public:
    void Fields(Engine::FieldList& fields) override;
    void Initialize(const ShopItem& offer, InteractionParams interactionParams, bool disablePriceIfZero = false);
    // Refused: it needs an offer.
    void Initialize(ShownItem item, InteractionParams interactionParams) override;
    void Dispose() override;
    void PutToPool() override { ReturnToPool(); }
    void OnPutToPool() override;

    const ShopItem& Data() const { return _data; }
    // By material, then by price.
    bool CheckIfLessThen(const NewShopItemViewer& other) const;

private:
    Engine::Ref<Engine::Text> _price, _quantity;
    Engine::Ref<Engine::Image> _currencyImage;
    Engine::Ref<Engine::Sprite> _defaultCurrencySprite;
    ShopItem _data;
};

}  // namespace Vantor::Cubora
