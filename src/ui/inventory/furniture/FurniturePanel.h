/*
 * Holds the state of one open design: a working copy, the stored piece it came from, and a preview
 * that lives from Show to Close. The controls and view directions are filled in through Fields,
 * and OnCreate binds the buttons. Open and Close frame each design, so the same panel can serve
 * one after another.
 */
#pragma once
#include <functional>
#include <optional>

#include "engine/ui/Graphic.h"
#include "engine/ui/TextField.h"
#include "frame/texts/UIElement.h"
#include "furniture/FurnitureInfo.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class FurniturePreview;
class IClientPlayerController;
class Item;

// The designer: fits a piece of furniture into its block, names it and builds it into the player's hand. Opened with
// FurniturePanelOptions.
class FurniturePanel : public Panel {
public:
    static constexpr const char* FurniturePreviewPath = "Furniture/FurniturePreview";

    FurniturePanel();
    // Defined in the .cpp, where FurniturePreview is complete; here it is only declared.
    ~FurniturePanel() override;
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    using Piece = std::shared_ptr<const Item>;
    using Button = Engine::Ref<Engine::Button>;

    struct ViewDirection {
        UIElement Name = UIElement::None;
        Engine::Vector3 Direction;  // along which the camera looks

        void Fields(Engine::FieldList& fields) { fields("name", Name)("direction", Direction); }
    };

    void BindChange(Engine::Button& button, std::function<void(FurnitureInfo&)> change);
    void ShowExisting(const Piece& item);
    void Show(const FurnitureInfo& info, const std::string& name);
    void OnChanged();
    void OnValuesUpdate();
    void UpdateView();
    void OnBuildButtonClicked();
    // Returns _item itself when that was updated, otherwise the newly created piece.
    Piece Store();
    void OnRemoveButtonClicked();

    Button _changeView, _flip, _rotate, _moveForward, _moveBackward, _moveLeft, _moveRight;
    Button _increaseSize, _decreaseSize, _build, _cancel, _remove;
    Engine::Ref<Engine::Text> _currentView, _curentSize;
    Engine::Ref<Engine::TextField> _itemName;
    Engine::Ref<Engine::RawImage> _picture;
    std::vector<ViewDirection> _viewDirections;

    // Empty while no design is shown. Its Id is set to NoId, so it is _item that tells which
    // stored piece is meant.
    std::optional<FurnitureInfo> _info;
    // The stored piece, until the design differs from it.
    Piece _item;
    size_t _currentViewIndex = 0;
    // Not owned, and kept after Close; Open sets it anew.
    IClientPlayerController* _player = nullptr;
    Engine::Ref<FurniturePreview> _furniturePreview;
};

}  // namespace Vantor::Cubora
