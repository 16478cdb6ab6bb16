/*
 * Offers pieces from outside the world and brings the tapped one into it. A tap first looks for a
 * copy that the world already has and takes that; otherwise it makes a copy or, when the world has
 * no free id, asks whether to replace a piece. The replacement is not done here: a yes is passed
 * on through FurnitureReplacementRequested. In a shared world the list holds the world's own
 * pieces instead.
 */
#include "ui/inventory/furniture/SharedFurnitureBackpackPanel.h"

#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "furniture/FurnitureInfo.h"
#include "furniture/FurnitureLookup.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/inventory/furniture/SharedFurnitureReplacementPanel.h"

namespace Vantor::Cubora {

namespace {

// Stores are compared by address in FindCopyOfSharedFurniture, so this has to return the store
// itself, not a copy.
const FurnitureManager& StoreOf(const Item& sharedPiece) {
    return *Utils::GetFurnitureSharedManager(sharedPiece, IServiceLocator::Current());
}

const FurnitureInfo& RecordOf(const Item& sharedPiece) {
    return Engine::Need(StoreOf(sharedPiece).GetFurnitureInfo(sharedPiece).get());
}

FurnitureItemsPanel::Pieces GetItemsToShow() {
    const IServiceLocator& locator = IServiceLocator::Current();
    // Friends know no other pieces than those of their world.
    if (Rules::IsShared(*locator.GameData())) return locator.FurnitureManager()->ShownItems();
    // A copy of the store's list, so adding the shared pieces leaves the store as it was.
    FurnitureItemsPanel::Pieces pieces = locator.EditorsFurnitureManager()->FurnitureItems();
    for (const auto& piece : locator.SharedFurnitureManager()->ShownItems())
        if (!RecordOf(*piece).BlockDatas.empty()) pieces.push_back(piece);
    return pieces;
}

// Null while the world has none.
std::shared_ptr<const Item> FindCopyOfSharedFurniture(const Item& sharedPiece) {
    const FurnitureManager& world = *IServiceLocator::Current().FurnitureManager();
    const FurnitureInfo& record = RecordOf(sharedPiece);
    // The game's own pieces are called something else in every language.
    const bool isBuiltIn = &StoreOf(sharedPiece) == IServiceLocator::Current().EditorsFurnitureManager();
    // Searches only the shown pieces and takes the first match.
    for (const auto& own : world.ShownItems()) {
        const FurnitureInfo& copy = *world.GetFurnitureInfo(*own);
        if (isBuiltIn ? copy.LooksLike(record) : copy.HasDesignOf(record)) return own;
    }
    return nullptr;
}

// Sends the outcome with the shared piece's own record, so it also works when no copy was made.
void ReportCopy(const Item& sharedPiece, FurnitureAnalyticsEvent outcome) {
    const FurnitureInfo& record = RecordOf(sharedPiece);
    GameAnalyticsController::Instance().SendFurnitureEvent(outcome, record.BlocksCount());
    FirebaseAnalyticsController::Instance().SendFurnitureCopy(&record, outcome);
}

}  // namespace

REGISTER_COMPONENT(SharedFurnitureBackpackPanel);

void SharedFurnitureBackpackPanel::Open(IClientPlayerController& player) {
    InventoryInnerPanel::Open(player);
    _itemsPanel->Open(GetItemsToShow(),
                      {.Clicked = [this](BaseItemViewer& viewer) { OnSharedFurnitureItemViewerClick(viewer.Item()); }});
}

void SharedFurnitureBackpackPanel::Close() {
    _itemsPanel->Close();
    InventoryInnerPanel::Close();
}

void SharedFurnitureBackpackPanel::OnSharedFurnitureItemViewerClick(Piece piece) {
    // Looking for a copy first keeps a second tap on the same piece from using up another id.
    if (const Piece copy = FindCopyOfSharedFurniture(*piece)) return Player->SelectItemInCreativeBackpack(copy.get());
    // Nothing is reported yet: the offer reports the player's answer.
    if (!IServiceLocator::Current().FurnitureManager()->HasFreeId()) return OfferReplacement(piece);
    CopyFromSharedFurniture(*piece);
    ReportCopy(*piece, FurnitureAnalyticsEvent::CopyFromSharedYes);
}

void SharedFurnitureBackpackPanel::CopyFromSharedFurniture(const Item& piece) {
    const auto sprite = StoreOf(piece).GetFurnitureSprite(piece);
    // CreateFurniture needs a texture, so a piece without a sprite gets a blank one.
    const auto icon = sprite ? sprite->GetTexture() : Engine::Make<Engine::Texture>();
    Piece copy;
    // If creating fails, copy stays null, and the method ends before it would be selected.
    if (!LogErrorsOf(
            [&] { copy = IServiceLocator::Current().FurnitureManager()->CreateFurniture(*icon, RecordOf(piece)); }))
        return Menus::ShowPopUp(UIElement::FurnitureSaveFailed);
    Player->SelectItemInCreativeBackpack(copy.get());
}

void SharedFurnitureBackpackPanel::OfferReplacement(const Piece& piece) {
    auto offer = std::make_shared<SharedFurnitureReplacementPanelOptions>();
    offer->ItemName = piece->ItemName;
    offer->Icon = StoreOf(*piece).GetFurnitureSprite(*piece);
    offer->MessageText = Localized(UIElement::FurnitureReplace);
    offer->OkButtonText = Localized(UIElement::Yes);
    // Either answer can come after this method has ended, so both actions hold the piece
    // themselves.
    offer->OkButtonAction = [self = Engine::Ref(this), piece] {
        UIManager::Instance().RaiseBackClicked(false);
        self->FurnitureReplacementRequested.Raise(piece);
        ReportCopy(*piece, FurnitureAnalyticsEvent::ReplaceFromSharedYes);
    };
    offer->CancelButtonText = Localized(UIElement::Cancel);
    offer->CancelButtonAction = [piece] { ReportCopy(*piece, FurnitureAnalyticsEvent::ReplaceFromSharedNo); };
    UIManager::Instance().Show(PanelType::SharedFurnitureReplacementPanel, std::move(offer));
}

}  // namespace Vantor::Cubora
