#include "tools/PlayerEditorToolsController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerEditorToolsController);

}  // namespace Vantor::Cubora
