/*
 * Holds what block panels have in common: a header, a watch on the player's position, and leaving
 * when the block is disposed of. Attach starts all of it after Panel::Open, and Close undoes it.
 * Disposal is handled in a task on the main thread, which checks the panel's state anew.
 */
#include "ui/containers/ContainerPanel.h"

#include <algorithm>

#include "engine/text/RichText.h"
#include "engine/ui/Text.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "tileentities/ITileEntity.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

void ContainerPanel::Fields(Engine::FieldList& fields) {
    fields.Optional("headerText", _headerText);
}

void ContainerPanel::Attach(IClientPlayerController& player, std::shared_ptr<ITileEntity> entity, UIElement kind,
                            Cart* cart) {
    _player = &player;
    _entity = std::move(entity);
    SetHeader(_entity->TileName().empty() ? Localized(kind) : _entity->TileName());
    // The entity is held weakly, so a waiting task does not keep a removed block alive.
    const auto leave = [self = Engine::Ref<ContainerPanel>(this), gone = std::weak_ptr(_entity), kind] {
        ScheduleToMainThread([=] {
            if (self) self->OnDisposed(gone, kind);
        });
    };
    _entity->Disposed.Add(WhileOpen(), leave);
    if (!_entity->IsInPlay()) leave();  // while another panel lay over this one
    // A cart is followed itself, as a fixed block position would not move with it.
    _playerPositionTracker = cart ? std::make_unique<PlayerPositionTracker>(player, *cart, GoBack)
                                  : std::make_unique<PlayerPositionTracker>(player, _entity->WorldPos(), GoBack);
}

void ContainerPanel::Close(bool bySystemButton) {
    _playerPositionTracker.reset();
    // Emptied as it is read, so the entity is unlocked once even if Close runs again.
    if (const auto entity = std::exchange(_entity, nullptr)) entity->UnLock();
    Panel::Close(bySystemButton);
}

void ContainerPanel::SetHeader(const std::string& text) {
    // Escaped last, so the capitals cannot alter the escapes.
    if (_headerText) _headerText->SetText(Engine::Escape(Capitals(text)));
}

// By now the panel may be closed, or show another block.
void ContainerPanel::OnDisposed(const std::weak_ptr<ITileEntity>& entity, UIElement kind) {
    // The first test matters: with the panel closed and the entity dead, both pointers are null
    // and would compare equal.
    if (!_entity || _entity != entity.lock() || !Menus::WorldGoesOn()) return;
    GoBack();
    Menus::ShowPopUp(Localized(UIElement::TileEntityDestroyed, Localized(kind)));
}

int ContainerPanel::HoldAmount(const Item& stack, float fill) {
    // The fraction is cut off: 15 items at 0.5 give 7, while 1 item at 0.3 is raised to 1.
    // MaxStackCount must be at least 1 for the clamp to be valid.
    return static_cast<int>(std::clamp(float(stack.StackCount()) * fill, 1.0f, float(stack.MaxStackCount)));
}

// The slot is filled anew during the move, so its stack is held here.
BaseItemViewer::InteractionParams ContainerPanel::Moves(std::function<void(const Item&, int)> move) {
    return {.Clicked =
                [move](BaseItemViewer& slot) {
                    if (const auto stack = slot.Item()) move(*stack, 1);
                },
            .Held =
                [move](BaseItemViewer& slot, float fill) {
                    if (const auto stack = slot.Item()) move(*stack, HoldAmount(*stack, fill));
                }};
}

void ContainerPanel::ShowDescription(const Item& item) {
    if (const std::string text = item.GetDescription(); !text.empty()) UIManager::Instance().ShowAlert(text);
}

}  // namespace Vantor::Cubora
