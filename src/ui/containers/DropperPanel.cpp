/*
 * Runs one panel for droppers, dispensers and hoppers, which differ here only in panel type and in
 * the header their entity supplies. Taps and holds in either list go through MovesBy, which calls
 * the matching Dropper method and redraws both lists.
 */
#include "ui/containers/DropperPanel.h"

#include "entities/catalogue/Vehicles.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "player/IClientPlayerController.h"
#include "tileentities/Dropper.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DropperPanel);
REGISTER_COMPONENT(DispenserPanel);
REGISTER_COMPONENT(HopperPanel);

void DropperPanel::Fields(Engine::FieldList& fields) {
    ContainerPanel::Fields(fields);
    fields("backpackViewer", _backpackViewer)("dropperViewer", _dropperViewer);
}

void DropperPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const DropperPanelOptions& opened = Engine::Need(Options<DropperPanelOptions>().get());
    _dropper = opened.Dropper;
    Attach(*opened.Player, _dropper, _dropper->DefaultUIElement(), opened.CartHopper);
    _backpackViewer->Open(Player().Backpack(), MovesBy(&Dropper::PutToDropper));
    _dropperViewer->Open(*_dropper, MovesBy(&Dropper::CheckItem));
    // Contents can also change without a tap here, so the dropper's own event refreshes its list.
    _dropper->OnUpdateItem.Add(WhileOpen(), [this](const Dropper::Stack&) { _dropperViewer->Refresh(); });
    _dropper->OnShowDescription.Add(WhileOpen(), ShowDescription);
}

void DropperPanel::Close(bool bySystemButton) {
    _backpackViewer->Close();
    _dropperViewer->Close();
    _dropper = nullptr;
    ContainerPanel::Close(bySystemButton);
}

BaseItemViewer::InteractionParams DropperPanel::MovesBy(Move move) {
    // The member pointer is applied to _dropper at the time of the tap, so these callbacks must
    // not run after Close has emptied it.
    return Moves([this, move](const Item& stack, int count) {
        (*_dropper.*move)(Player(), stack, count);
        _backpackViewer->Refresh();
        _dropperViewer->Refresh();
    });
}

}  // namespace Vantor::Cubora
