#include "ui/inventory/furniture/FurnitureBackpackPanel.h"

#include "engine/graphics/Sprite.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureLookup.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "ui/UIManager.h"
#include "ui/inventory/furniture/FurnitureStacks.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FurnitureBackpackPanel);

void FurnitureBackpackPanel::Open(IClientPlayerController& player,
                                  const std::shared_ptr<const Item>& newlyCreatedFurniture) {
    InventoryInnerPanel::Open(player);
    _itemsPanel->Open(IServiceLocator::Current().FurnitureManager()->ShownItems(),
                      {.Clicked = [this](BaseItemViewer& viewer) { OnFurnitureViewerClicked(viewer); },
                       .Held = [this](BaseItemViewer& viewer, float) { OnFurnitureViewerHold(viewer); }});
    if (newlyCreatedFurniture) MarkNewlyCreatedFurniture(*newlyCreatedFurniture);
}

void FurnitureBackpackPanel::Close() {
    _mark.Kill(true);
    ResetSharedFurnitureReplacement();
    _itemsPanel->Close();
    InventoryInnerPanel::Close();
}

void FurnitureBackpackPanel::PrepareToReplaceItemFromSharedFurniture(std::shared_ptr<const Item> sharedFurniture) {
    _hint->SetUiElement(sharedFurniture ? UIElement::FurnitureReplaceHint : UIElement::FurnitureHint);
    _sharedFurnitureItemToReplace = std::move(sharedFurniture);
}

void FurnitureBackpackPanel::MarkNewlyCreatedFurniture(const Item& item) {
    constexpr float GrowSeconds = 1;
    for (BaseItemViewer* viewer : _itemsPanel->Viewers()) {
        if (viewer->Item()->DecorId != item.DecorId) continue;
        Engine::Transform& slot = viewer->GetTransform();
        slot.SetLocalScale({});
        _mark = Engine::Tween::Scale(&slot, Engine::Vector3::One, GrowSeconds).SetEase(Engine::Ease::OutBounce);
    }
}

void FurnitureBackpackPanel::OnFurnitureViewerHold(BaseItemViewer& viewer) {
    // The designer would give it a number that friends don't know.
    if (Rules::IsShared(*IServiceLocator::Current().GameData())) return;
    UIManager::Instance().Show(PanelType::FurniturePanel,
                               std::make_shared<FurniturePanelOptions>(Player, viewer.Item()));
}

void FurnitureBackpackPanel::OnFurnitureViewerClicked(BaseItemViewer& viewer) {
    if (_sharedFurnitureItemToReplace) ReplaceFurnitureFromShared(viewer, *_sharedFurnitureItemToReplace);
    Player->SelectItemInCreativeBackpack(viewer.Item().get());
    ResetSharedFurnitureReplacement();
}

void FurnitureBackpackPanel::ReplaceFurnitureFromShared(BaseItemViewer& viewer, const Item& sharedItem) {
    IServiceLocator& locator = IServiceLocator::Current();
    const FurnitureManager& store = *Utils::GetFurnitureSharedManager(sharedItem, locator);
    const auto sprite = store.GetFurnitureSprite(sharedItem);
    const Item& replaced = *viewer.Item();
    FurnitureStacks::RemoveAll(*Player, replaced);
    locator.FurnitureManager()->UpdateFurnitureInfo(replaced, Engine::Need(store.GetFurnitureInfo(sharedItem).get()));
    if (sprite) locator.FurnitureManager()->UpdateIcon(replaced, *sprite->GetTexture());
    viewer.SetIcon(sprite);
}

}  // namespace Vantor::Cubora
