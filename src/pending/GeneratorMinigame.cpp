/*
 * The constructor names itself to Pending and leaves the locator unread.
 */
#include "world/generation/GeneratorMinigame.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

GeneratorMinigame::GeneratorMinigame(IServiceLocator*) {
    Pending("GeneratorMinigame::GeneratorMinigame");
}

}  // namespace Vantor::Cubora
