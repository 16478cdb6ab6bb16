#include "ui/hud/DeathPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DeathPanel);

}  // namespace Vantor::Cubora
