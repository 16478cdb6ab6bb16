/*
 * Fills the page with the world's shown pieces and turns taps and holds on them into actions. A
 * tap takes the piece; while a shared piece waits in _sharedFurnitureItemToReplace, the tap first
 * overwrites the tapped piece with it. That pointer steers both the tap and the hint, so it is
 * changed through PrepareToReplaceItemFromSharedFurniture, which sets the hint again. Holding a
 * piece leads to the designer, unless the world is shared.
 */
#include "ui/inventory/furniture/FurnitureBackpackPanel.h"

#include "engine/graphics/Sprite.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "furniture/FurnitureLookup.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "ui/UIManager.h"
#include "ui/inventory/furniture/FurnitureStacks.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FurnitureBackpackPanel);

// The designer would give a piece a number that friends don't know.
static bool MayDesign() {
    return !Rules::IsShared(*IServiceLocator::Current().GameData());
}

void FurnitureBackpackPanel::Open(IClientPlayerController& player,
                                  const std::shared_ptr<const Item>& newlyCreatedFurniture) {
    InventoryInnerPanel::Open(player);
    _itemsPanel->Open(IServiceLocator::Current().FurnitureManager()->ShownItems(),
                      {.Clicked = [this](BaseItemViewer& viewer) { OnFurnitureViewerClicked(viewer); },
                       .Held = [this](BaseItemViewer& viewer, float) { OnFurnitureViewerHold(viewer); }});
    ShowHint();
    // Comes after the list is open, since the piece is looked for among the list's viewers.
    if (newlyCreatedFurniture) MarkNewlyCreatedFurniture(*newlyCreatedFurniture);
}

void FurnitureBackpackPanel::Close() {
    // The tween points at a viewer's transform, so it has to end before the list gives its viewers
    // up.
    _mark.Kill(true);
    ResetSharedFurnitureReplacement();
    _itemsPanel->Close();
    InventoryInnerPanel::Close();
}

void FurnitureBackpackPanel::PrepareToReplaceItemFromSharedFurniture(std::shared_ptr<const Item> sharedFurniture) {
    _sharedFurnitureItemToReplace = std::move(sharedFurniture);
    ShowHint();
}

void FurnitureBackpackPanel::ShowHint() {
    const UIElement usual = MayDesign() ? UIElement::FurnitureHint : UIElement::FurnitureRests;
    _hint->SetUiElement(_sharedFurnitureItemToReplace ? UIElement::FurnitureReplaceHint : usual);
}

void FurnitureBackpackPanel::MarkNewlyCreatedFurniture(const Item& item) {
    constexpr float GrowSeconds = 1;
    for (BaseItemViewer* viewer : _itemsPanel->Viewers()) {
        // Pieces of furniture share one ItemId; DecorId tells them apart. Without a match nothing
        // is marked.
        if (viewer->Item()->DecorId != item.DecorId) continue;
        Engine::Transform& slot = viewer->GetTransform();
        slot.SetLocalScale({});
        _mark = Engine::Tween::Scale(&slot, Engine::Vector3::One, GrowSeconds).SetEase(Engine::Ease::OutBounce);
    }
}

void FurnitureBackpackPanel::OnFurnitureViewerHold(BaseItemViewer& viewer) {
    if (!MayDesign()) return UIManager::Instance().ShowAlert(Localized(UIElement::FurnitureRests));
    UIManager::Instance().Show(PanelType::FurniturePanel,
                               std::make_shared<FurniturePanelOptions>(Player, viewer.Item()));
}

void FurnitureBackpackPanel::OnFurnitureViewerClicked(BaseItemViewer& viewer) {
    // The waiting piece is passed by reference, so it may be dropped only after the replacement,
    // at the end.
    if (_sharedFurnitureItemToReplace) ReplaceFurnitureFromShared(viewer, *_sharedFurnitureItemToReplace);
    Player->SelectItemInCreativeBackpack(viewer.Item().get());
    ResetSharedFurnitureReplacement();
}

void FurnitureBackpackPanel::ReplaceFurnitureFromShared(BaseItemViewer& viewer, const Item& sharedItem) {
    IServiceLocator& locator = IServiceLocator::Current();
    const FurnitureManager& store = *Utils::GetFurnitureSharedManager(sharedItem, locator);
    const auto sprite = store.GetFurnitureSprite(sharedItem);
    const Item& replaced = *viewer.Item();
    // The record and icon change under the same item: if piece 7 gives way to shared piece 3, it
    // is still 7 but has the design of 3. Stacks of the old design are taken from the player
    // first.
    FurnitureStacks::RemoveAll(*Player, replaced);
    locator.FurnitureManager()->UpdateFurnitureInfo(replaced, Engine::Need(store.GetFurnitureInfo(sharedItem).get()));
    if (sprite) locator.FurnitureManager()->UpdateIcon(replaced, *sprite->GetTexture());
    // The list is not filled again, so the viewer on screen gets its new icon by hand.
    viewer.SetIcon(sprite);
}

}  // namespace Vantor::Cubora
