#include "entities/catalogue/TraderTexturesSet.h"

#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TraderTexturesSet);

}  // namespace Vantor::Cubora
