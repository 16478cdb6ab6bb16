/*
 * Covers the screen while a request is under way. Both ways to open end in the same overload,
 * which also takes a null request; the spinner gets the request and the client's timeout, and
 * closes the panel itself when it raises Abandoned.
 */
#include "ui/dialogs/SpinnerPanel.h"

#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/RestApiClient.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SpinnerPanel);

void SpinnerPanel::Fields(Engine::FieldList& fields) {
    fields("spinner", _spinner);
}

void SpinnerPanel::Open(PanelOptionsPtr options) {
    auto waiting = OptionsAs<SpinnerPanelOptions>(options);
    Open(waiting ? waiting->Request : nullptr);
}

void SpinnerPanel::Open(std::shared_ptr<IRESTApiRequest> request) {
    if (request && request->Cached()) return;
    Panel::Open(nullptr);
    const float timeout = RestApiClient::Instance().RequestTimeout();
    _spinner->Abandoned.Add(WhileOpen(), [this] { Close(false); });
    _spinner->Init(std::move(request), timeout);
    _spinner->SetState(true);
    _spinner->StartRotateCor(timeout);
}

void SpinnerPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    // Switches the spinner off before it lets go of what Init gave it.
    _spinner->SetState(false);
    _spinner->Dispose();
}

}  // namespace Vantor::Cubora
