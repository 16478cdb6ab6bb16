#include "network/p2p/controllers/WorldEventController.h"

#include "frame/services/IServiceLocator.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/transport/RelayNetwork.h"

namespace Vantor::Cubora {

void WorldEventController::OnEvent(const WorldChangeEvent& event) {
    ChangeOutbox* outbox = ChangeOutbox::Current();
    if (!IServiceLocator::Current().World() || !outbox) return;
    if (event.RaisedBy != 0 && event.RaisedBy == RelayNetwork::ConnectionId()) return outbox->OnOwnHeard(event);
    outbox->OnOthers(event);
}

}  // namespace Vantor::Cubora
