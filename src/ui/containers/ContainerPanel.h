#pragma once
#include <memory>

#include "ui/Panel.h"
#include "ui/hud/PlayerPositionTracker.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
class ITileEntity;

// What the panels of blocks with contents share: the header, and closing when the player is too far or the block is
// gone. Their templates start from "UI/Containers/Frame"; DropperPanel is the smallest.
class ContainerPanel : public Panel {
public:
    void Fields(Engine::FieldList& fields) override;
    // Lets go of the tile entity. Overrides call it last.
    void Close(bool bySystemButton) override;

    // How many items a hold moves, given how far its bar had filled.
    static int HoldAmount(const Item& stack, float fill);

protected:
    using Panel::Panel;

    // After Panel::Open. `kind` names it where it has no name of its own; the contents of a cart move with the cart.
    void Attach(IClientPlayerController& player, std::shared_ptr<ITileEntity> entity, UIElement kind,
                Cart* cart = nullptr);
    IClientPlayerController& Player() const { return *_player; }
    void SetHeader(const std::string& text);
    // For a list in which a tap moves one item and a hold moves more. Empty slots do nothing.
    static BaseItemViewer::InteractionParams Moves(std::function<void(const Item& stack, int count)> move);
    // Names a moved item for a moment.
    static void ShowDescription(const Item& item);

private:
    void OnDisposed(const std::weak_ptr<ITileEntity>& entity, UIElement kind);

    Engine::Ref<Engine::Text> _headerText;
    IClientPlayerController* _player = nullptr;
    std::shared_ptr<ITileEntity> _entity;
    std::unique_ptr<PlayerPositionTracker> _playerPositionTracker;
};

}  // namespace Vantor::Cubora
