/*
 * Registers the component; its handlers are inline in the header.
 */
#include "player/avatar/input/PointerEventsHandler.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PointerEventsHandler);

}  // namespace Vantor::Cubora
