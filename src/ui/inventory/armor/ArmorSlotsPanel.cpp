/*
 * Shows one slot for each wearable type and fills them all again whenever the armour changes. A
 * tap on a filled slot only raises a request; taking the piece off is left to the subscriber.
 */
#include "ui/inventory/armor/ArmorSlotsPanel.h"

#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "ui/inventory/WorldKind.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ArmorSlot);
REGISTER_COMPONENT(ArmorSlotsPanel);

void ArmorSlot::Fields(Engine::FieldList& fields) {
    BaseItemViewer::Fields(fields);
    fields("armorType", _type)("placeholder", _placeholder);
}

void ArmorSlot::Initialize(ShownItem item, InteractionParams interactionParams) {
    BaseItemViewer::Initialize(std::move(item), std::move(interactionParams));
    // The base has to take the new item first, since Item() is what decides whether the
    // placeholder shows.
    _placeholder->SetEnabled(!Item());
}

void ArmorSlot::Dispose() {
    // A null item brings the placeholder back, and the empty parameters drop the tap callback.
    Initialize(nullptr, {});
}

void ArmorSlotsPanel::Open(IClientPlayerController& player) {
    InventoryInnerPanel::Open(player);
    player.Armor().OnArmorEquip.Add(this,
                                    [this](const IArmor::Piece&, const IArmor::Piece&, ArmorChange) { UpdateSlots(); });
    UpdateSlots();
    // In the egg and bed games the shield's slot is hidden after it has been filled.
    if (!WorldKind::IsDefenceGame()) return;
    for (const auto& slot : _slots)
        if (slot->Type() == ArmorType::Shield) slot->GetObject().SetActive(false);
}

void ArmorSlotsPanel::Close() {
    DropSubscriptions();
    for (const auto& slot : _slots) slot->Dispose();
    InventoryInnerPanel::Close();
}

void ArmorSlotsPanel::UpdateSlots() {
    const auto takeOff = [this](BaseItemViewer& viewer) {
        // An empty slot has the same callback, but raises nothing.
        if (const auto piece = viewer.Item()) ArmoreTakeOffRequest.Raise(*piece);
    };
    for (const auto& slot : _slots)
        slot->Initialize(Player->Armor().GetArmorItemFromType(slot->Type()), {.Clicked = takeOff});
}

}  // namespace Vantor::Cubora
