/*
 * Joins the backpack's armour, the worn pieces and a preview figure on one page. Taps go to the
 * player's armour, whose equip event updates the preview, while the list of items is refreshed by
 * the tap handlers themselves. The subscriptions last from Open to Close. A separate component
 * turns the figure on a drag.
 */
#include "ui/inventory/armor/ArmorBackpackPanel.h"

#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/preview/ArmorPreviewProvider.h"
#include "ui/inventory/slots/SlotLook.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ArmorBackpackPanel);
REGISTER_COMPONENT(NewArmorPlayerPreview);

void ArmorBackpackPanel::Fields(Engine::FieldList& fields) {
    fields("itemsPanel", _itemsPanel)("slotsPanel", _slotsPanel)("previewProvider", _previewProvider);
}

void ArmorBackpackPanel::Open(IClientPlayerController& player) {
    InventoryInnerPanel::Open(player);
    _slotsPanel->ArmoreTakeOffRequest.Add(this, &ArmorBackpackPanel::OnArmorTakeOffRequest);
    _itemsPanel->Open(player.Backpack(),
                      {.Clicked = [this](BaseItemViewer& viewer) { OnArmorItemViewerClicked(viewer); }},
                      [](const Item& item) { return item.ItemProperties.Armor.ArmorType != ArmorType::None; });
    _slotsPanel->Open(player);
    _previewProvider->Open(player);
    player.Armor().OnArmorEquip.Add(this, [this](const IArmor::Piece&, const IArmor::Piece&, ArmorChange) {
        _previewProvider->UpdateArmorObjects();
    });
}

void ArmorBackpackPanel::Close() {
    // Open subscribes anew each time, so without this a second opening would handle every event
    // twice.
    DropSubscriptions();
    _itemsPanel->Close();
    _slotsPanel->Close();
    _previewProvider->Close();
    InventoryInnerPanel::Close();
}

void ArmorBackpackPanel::OnArmorItemViewerClicked(BaseItemViewer& viewer) {
    // Holding the pointer keeps the piece alive even if equipping it changes what the slot shows.
    const std::shared_ptr<const Item> piece = viewer.Item();
    if (!piece) return;
    SlotLook::Announce(*piece);
    Player->Armor().EquipArmor(piece.get(), {.send = true});
    _itemsPanel->Refresh();
}

void ArmorBackpackPanel::OnArmorTakeOffRequest(const Item& item) {
    Player->Armor().Disarm(item.Clone().get(), {.send = true});
    _itemsPanel->Refresh();
}

void NewArmorPlayerPreview::Fields(Engine::FieldList& fields) {
    fields("provider", _provider)("rotateIcon", _rotateIcon);
}

void NewArmorPlayerPreview::OnDrag(Engine::PointerEvent& event) {
    Engine::Transform& figure = _provider->ModelContainer();
    // Only sideways movement counts: a delta of 10 in x turns the figure by -10 about the y axis,
    // on top of its present rotation.
    figure.SetRotation(Engine::Quat::Euler(0, -event.delta.x, 0) * figure.Rotation());
}

void NewArmorPlayerPreview::FadeRotateIcon(float alpha) {
    constexpr float FadeSeconds = 0.25f;
    _rotateIcon->FadeTo({1, 1, 1, alpha}, FadeSeconds);
}

}  // namespace Vantor::Cubora
