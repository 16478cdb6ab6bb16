#include "player/ClientPlayerController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

}  // namespace Vantor::Cubora
