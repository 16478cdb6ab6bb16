/*
 * Puts the offered piece's name and picture into the two-button dialog after the base has opened
 * with the same options; a null icon switches the image off, so no earlier picture stays visible.
 */
#include "ui/inventory/furniture/SharedFurnitureReplacementPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SharedFurnitureReplacementPanel);

void SharedFurnitureReplacementPanel::Fields(Engine::FieldList& fields) {
    DialogPanel::Fields(fields);
    fields("itemName", _itemName)("icon", _icon);
}

void SharedFurnitureReplacementPanel::Open(PanelOptionsPtr options) {
    DialogPanel::Open(std::move(options));
    const auto offer = Options<SharedFurnitureReplacementPanelOptions>();
    if (!offer) return;
    _itemName->SetText(offer->ItemName);
    _icon->SetSprite(offer->Icon);
    _icon->SetEnabled(bool(offer->Icon));
}

}  // namespace Vantor::Cubora
