/*
 * Edits a working copy of a design in _info and writes it to the stores only on build or remove. A
 * change button goes through BindChange, OnChanged and OnValuesUpdate, which fits the design into
 * its box, rebuilds the mesh and sets the buttons. _item decides what building means: while it is
 * set the stored piece is updated, but the first edit clears it and a new piece is created. The
 * buttons stay bound between designs, so their handlers check _info or _item first.
 */
#include "ui/inventory/furniture/FurniturePanel.h"

#include "engine/resources/Assets.h"
#include "frame/DebugVantor.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "furniture/FurnitureManager.h"
#include "player/Hotbar.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/inventory/furniture/FurniturePreview.h"
#include "ui/inventory/furniture/FurnitureStacks.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/PlainCharacters.h"

namespace Vantor::Cubora {

namespace {

constexpr int PreviewPixels = 1024;

std::string PlainFurnitureName() {
    return IServiceLocator::Current().LocalizationController()->GetDescription(ItemId::Furniture, 0);
}

// Hides the piece rather than deleting it: its record stays with ShowInBackpack off, and
// ShowExisting then offers to build it again. info is a copy, so the caller's design keeps its
// flag.
void RemoveFromBackpack(IPlayerController& player, const Item& piece, FurnitureInfo info) {
    FirebaseAnalyticsController::Instance().SendFurnitureDelete(&info);
    FurnitureStacks::RemoveAll(player, piece);
    info.ShowInBackpack = false;
    IServiceLocator::Current().FurnitureManager()->UpdateFurnitureInfo(piece, info);
}

}  // namespace

REGISTER_COMPONENT(FurniturePanel);

FurniturePanel::FurniturePanel() : Panel(PanelType::FurniturePanel) {}

FurniturePanel::~FurniturePanel() = default;

void FurniturePanel::Fields(Engine::FieldList& fields) {
    fields("changeView", _changeView)("currentView", _currentView)("viewDirections", _viewDirections);
    fields("flip", _flip)("rotate", _rotate)("picture", _picture)("itemName", _itemName);
    fields("moveForward", _moveForward)("moveBackward", _moveBackward)("moveLeft", _moveLeft)("moveRight", _moveRight);
    fields("increaseSize", _increaseSize)("decreaseSize", _decreaseSize)("curentSize", _curentSize);
    fields("build", _build)("cancel", _cancel)("remove", _remove);
}

void FurniturePanel::OnCreate() {
    // The limits are kept by OnValuesUpdate, which disables the size buttons there and calls
    // FitIntoBox after each change.
    BindChange(*_increaseSize, [](FurnitureInfo& info) { info.BoxSize++; });
    BindChange(*_decreaseSize, [](FurnitureInfo& info) { info.BoxSize--; });
    BindChange(*_flip, [](FurnitureInfo& info) { info.Flip = !info.Flip; });
    // Forward is towards -x, which is up in the picture when the piece is seen from above.
    BindChange(*_moveForward, [](FurnitureInfo& info) { info.Offset.x--; });
    BindChange(*_moveBackward, [](FurnitureInfo& info) { info.Offset.x++; });
    BindChange(*_moveLeft, [](FurnitureInfo& info) { info.Offset.z--; });
    BindChange(*_moveRight, [](FurnitureInfo& info) { info.Offset.z++; });
    BindChange(*_rotate, [](FurnitureInfo& info) {
        // Wraps around, so after Turns - 1 comes 0. The offset was chosen for the old angle and
        // starts again from zero.
        info.Angle = (info.Angle + 1) % FurnitureInfo::Turns;
        info.Offset = {};
    });
    _changeView->clicked.Add(this, [this] {
        // With 3 views the index runs 0, 1, 2, 0; the list must hold at least one view.
        _currentViewIndex = (_currentViewIndex + 1) % _viewDirections.size();
        if (_info) UpdateView();
    });
    _build->clicked.Add(this, &FurniturePanel::OnBuildButtonClicked);
    _remove->clicked.Add(this, &FurniturePanel::OnRemoveButtonClicked);
    _cancel->clicked.Add(this, GoBack);
    RefuseSurrogates(*_itemName);
}

void FurniturePanel::BindChange(Engine::Button& button, std::function<void(FurnitureInfo&)> change) {
    button.clicked.Add(this, [this, change = std::move(change)] {
        if (!_info) return;
        change(*_info);
        OnChanged();
    });
}

void FurniturePanel::Open(PanelOptionsPtr options) {
    const auto design = std::dynamic_pointer_cast<FurniturePanelOptions>(options);
    if (!design) return DebugVantor::LogError("Furniture panel options is null.");
    Panel::Open(options);
    _player = design->ClientPlayerController;
    // ShowExisting can stop before it sets any button, so both start hidden.
    Menus::SetShown(*_build, false);
    Menus::SetShown(*_remove, false);
    if (design->Info)
        Show(*design->Info, PlainFurnitureName());
    else
        ShowExisting(design->Item);
}

void FurniturePanel::ShowExisting(const Piece& item) {
    const bool isFurniture = item && item->ItemId == ItemId::Furniture;
    const auto stored = isFurniture ? IServiceLocator::Current().FurnitureManager()->GetFurnitureInfo(*item) : nullptr;
    if (!stored) return DebugVantor::LogError("ItemId is not Furniture.");
    // Set before Show, because OnValuesUpdate offers removal only for a stored piece.
    _item = item;
    Show(*stored, item->ItemName);
    // Overrides what OnValuesUpdate set: a piece already in the backpack has nothing to build
    // until it is edited.
    Menus::SetShown(*_build, !stored->ShowInBackpack);
}

void FurniturePanel::Show(const FurnitureInfo& info, const std::string& name) {
    _info = info;
    _info->Id = FurnitureInfo::NoId;
    _itemName->SetText(name);
    if (!_furniturePreview) {
        _furniturePreview = Engine::Instantiate(Engine::Assets::Load<FurniturePreview>(FurniturePreviewPath));
        _picture->SetTexture(_furniturePreview->CreatePicture(PreviewPixels));
    }
    OnValuesUpdate();
    _currentViewIndex = 0;
    UpdateView();
    // Added after SetText, so filling in the name does not count as an edit and _item survives.
    _itemName->valueChanged.Add(WhileOpen(), [this](const std::string&) { OnChanged(); });
}

void FurniturePanel::Close(bool bySystemButton) {
    _info.reset();
    _item = nullptr;
    if (_furniturePreview) Engine::Destroy(&_furniturePreview->GetObject());
    _furniturePreview = nullptr;
    _picture->SetTexture(nullptr);
    Panel::Close(bySystemButton);
}

void FurniturePanel::OnChanged() {
    _item = nullptr;
    OnValuesUpdate();
}

void FurniturePanel::OnValuesUpdate() {
    // Fits first, as the size shown, the limits and the mesh all depend on the result.
    _info->FitIntoBox();
    _curentSize->SetText(std::to_string(_info->BoxSize));
    _increaseSize->SetInteractable(_info->BoxSize < Constants::MaxFurnitureBoxSize);
    // A piece whose largest dimension is 5 can shrink from 6 to 5, but not to 4.
    _decreaseSize->SetInteractable(_info->BoxSize > _info->LargestDimension());

    Engine::Ref<Engine::Mesh> mesh;
    FurnitureManager::Materials materials;
    FurnitureManager::GetFurnitureMesh(*_info, mesh, materials);
    Menus::SetShown(*_build, bool(mesh));
    Menus::SetShown(*_remove, _item && _info->ShowInBackpack);
    _furniturePreview->SetMesh(std::move(mesh), std::move(materials), _info->BoxSize);
}

void FurniturePanel::UpdateView() {
    const ViewDirection& view = _viewDirections.at(_currentViewIndex);
    _furniturePreview->SetViewDirection(view.Direction);
    _currentView->SetText(Localized(view.Name));
}

void FurniturePanel::OnBuildButtonClicked() {
    if (!_info) return;
    _info->Name = _itemName->GetText().empty() ? PlainFurnitureName() : _itemName->GetText();
    _info->ShowInBackpack = true;
    Piece piece;
    // Storing comes first: if it fails, the player keeps their stacks and the design stays open.
    if (!LogErrorsOf([&] { piece = Store(); })) return Menus::ShowPopUp(UIElement::FurnitureSaveFailed);
    // Old stacks go before room is made, since they may free the place that is needed.
    FurnitureStacks::RemoveAll(*_player, *piece);
    const int slot = FurnitureStacks::MakeRoom(*_player);

    UIManager& panels = UIManager::Instance();
    // Going back closes this panel, which empties _item and _info; piece and slot are locals and
    // stay valid.
    GoBack();
    // An inventory left open beneath is closed too, so that it opens anew with the new piece
    // marked.
    if (panels.ActivePanel() && panels.ActivePanel()->Type() == PanelType::InventoryPanel) GoBack();
    auto inventory = std::make_shared<InventoryPanelOptions>();
    inventory->Player = _player;
    inventory->NewlyCreatedFurniture = piece;
    panels.Show(PanelType::InventoryPanel, std::move(inventory));
    FurnitureStacks::PutInHand(*_player, *piece, slot);
}

FurniturePanel::Piece FurniturePanel::Store() {
    const IServiceLocator& locator = IServiceLocator::Current();
    if (_item) {
        locator.FurnitureManager()->UpdateFurnitureInfo(*_item, *_info);
        return _item;
    }
    const auto icon = _furniturePreview->CreateIcon();
    const Piece piece = locator.FurnitureManager()->CreateFurniture(*icon, *_info);
    // A failure here is only logged: the world already has the piece, and the build goes on.
    LogErrorsOf([&] { locator.SharedFurnitureManager()->CreateFurniture(*icon, *_info); });
    GameAnalyticsController::Instance().SendFurnitureEvent(FurnitureAnalyticsEvent::Create, _info->BlocksCount());
    FirebaseAnalyticsController::Instance().SendFurnitureCreate(&*_info);
    return piece;
}

void FurniturePanel::OnRemoveButtonClicked() {
    if (!_item) return;
    // Copies are captured, because closing clears the panel's own fields. Confirming goes back
    // twice and refusing once, so a refusal leads back to the design.
    const auto remove = [player = _player, piece = _item, info = *_info] {
        RemoveFromBackpack(*player, *piece, info);
        GoBack();
        GoBack();
    };
    Menus::AskToDelete(ReplaceAll(Localized(UIElement::DeleteText), "%", _item->GetDescription()), remove, GoBack);
}

}  // namespace Vantor::Cubora
