/*
 * Takes the text for one sign and hands it to the sign manager when the player presses the button
 * or submits the field. Open keeps the sign, listens for its disposal and gives a position tracker
 * GoBack to call. Close lets go of both and empties the field, so nothing typed carries over to
 * the next sign.
 */
#include "ui/stations/SignPanel.h"

#include "engine/ui/Selectable.h"
#include "frame/panels/SignPanelOptions.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/SignManager.h"
#include "ui/DialogPanelOptions.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/PlainCharacters.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SignPanel);

void SignPanel::Fields(Engine::FieldList& fields) {
    fields("input", _input)("okButton", _okButton);
}

void SignPanel::OnCreate() {
    _okButton->clicked.Add(this, &SignPanel::Confirm);
    _input->submitted.Add(this, &SignPanel::Confirm);
    RefuseSurrogates(*_input);
}

void SignPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    const auto opening = Options<SignPanelOptions>();
    // Without a sign the panel still opens, but Confirm then writes nothing and only goes back.
    if (!opening || !opening->Sign) return;
    _sign = opening->Sign;
    // The work is put off to the main thread, and the panel may be gone by then, hence the check
    // of self. The raw sign pointer is only compared, never dereferenced, so it may outlive its
    // sign.
    _sign->Disposed.Add(WhileOpen(), [self = Engine::Ref(this), sign = _sign.get()] {
        ScheduleToMainThread([=] {
            if (self) self->OnSignDisposed(sign);
        });
    });
    _playerPositionTracker = std::make_unique<PlayerPositionTracker>(*opening->Player, _sign->WorldPos(), GoBack);
    _input->Activate();
}

void SignPanel::Close(bool bySystemButton) {
    _playerPositionTracker.reset();
    _sign = nullptr;
    _input->SetText("");
    Panel::Close(bySystemButton);
}

void SignPanel::Confirm() {
    if (_sign)
        IServiceLocator::Current().TileEntityManager()->SignManager()->ComplementText(_sign->WorldPos(),
                                                                                      _input->GetText());
    GoBack();
}

// By now the panel may be closed, or ask for another sign.
void SignPanel::OnSignDisposed(const Sign* sign) {
    // Close sets _sign to null, so a call that arrives late matches nothing.
    if (_sign.get() != sign || !Menus::WorldGoesOn()) return;
    GoBack();
    auto message = std::make_shared<OneButtonPanelOptions>();
    message->MessageText = Localized(UIElement::TileEntityDestroyed, Localized(UIElement::Sign));
    message->OkButtonText = Localized(UIElement::ConfirmButton);
    message->OkButtonAction = GoBack;
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(message));
}

}  // namespace Vantor::Cubora
