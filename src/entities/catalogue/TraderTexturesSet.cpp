/*
 * Registers the TraderTexturesSet component with the engine under its type.
 */
#include "entities/catalogue/TraderTexturesSet.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TraderTexturesSet);

}  // namespace Vantor::Cubora
