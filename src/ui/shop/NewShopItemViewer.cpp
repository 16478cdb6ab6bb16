/*
 * Shows one shop offer in a slot: the base viewer gets a clone of the item, and this class adds
 * price, currency and count. Initialize with an offer has to come before CheckIfLessThen, which
 * dereferences the items of both viewers. Dispose forgets the offer, and a viewer that returns to
 * the pool is parked under a container of its own.
 */
#include "ui/shop/NewShopItemViewer.h"

#include "common/ResourceManager.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"
#include "frame/services/IServiceLocator.h"
#include "items/CatalogueItems.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NewShopItemViewer);

void NewShopItemViewer::Fields(Engine::FieldList& fields) {
    SelectableItemViewer::Fields(fields);
    fields("price", _price)("quantity", _quantity);
    fields("currencyImage", _currencyImage)("defaultCurrencySprite", _defaultCurrencySprite);
}

void NewShopItemViewer::Initialize(const ShopItem& offer, InteractionParams interactionParams,
                                   bool disablePriceIfZero) {
    SelectableItemViewer::Initialize(ItemSet::GetItemClone(offer), std::move(interactionParams));
    _data = offer;
    // A price of 0 shows as "0" unless the caller asked to hide it; then the currency image goes
    // too.
    const bool showsPrice = !disablePriceIfZero || offer.Price != 0;
    _price->SetText(std::to_string(offer.Price));
    _price->GetObject().SetActive(showsPrice);
    _currencyImage->GetObject().SetActive(showsPrice);
    const ResourceManager& resources = *IServiceLocator::Current().ResourceManager();
    // Air as the currency stands for the default one, which has a sprite of its own.
    _currencyImage->SetSprite(offer.CurrencyItemId == ItemId::Air
                                  ? _defaultCurrencySprite
                                  : resources.GetItemIcon(offer.CurrencyItemId, offer.CurrencyDecorId));
    _quantity->SetText(std::to_string(offer.Count));
    // A single item shows no number.
    _quantity->GetObject().SetActive(offer.Count > 1);
}

void NewShopItemViewer::Initialize(ShownItem, InteractionParams) {
    throw std::logic_error("Initialization Failed! ShopItem is required.");
}

void NewShopItemViewer::Dispose() {
    Deselect();
    SelectableItemViewer::Dispose();
    _data = {};
}

void NewShopItemViewer::OnPutToPool() {
    SelectableItemViewer::OnPutToPool();
    ParkUnder(IServiceLocator::Current().WorldObjects()->NewShopItemViewersContainer);
}

// Within one material, a price of 30 comes before 50, and equal prices give false both ways.
// Between materials the price doesn't count.
bool NewShopItemViewer::CheckIfLessThen(const NewShopItemViewer& other) const {
    const ItemMaterial own = Utils::GetItemMaterial(*Item()), others = Utils::GetItemMaterial(*other.Item());
    return own == others ? _data.Price < other._data.Price : Utils::CompareWith(own, others);
}

}  // namespace Vantor::Cubora
