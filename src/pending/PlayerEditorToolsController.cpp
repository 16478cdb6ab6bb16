/*
 * Registers the editor tools component; Init only notes the call and keeps neither the locator nor
 * the player pointer.
 */
#include "tools/PlayerEditorToolsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerEditorToolsController);

void PlayerEditorToolsController::Init(IServiceLocator*, ClientPlayerController*) {
    Pending("PlayerEditorToolsController::Init");
}

}  // namespace Vantor::Cubora
