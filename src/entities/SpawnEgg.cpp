#include "entities/SpawnEgg.h"

#include <string>

#include "shared/util/Errors.h"

namespace Vantor::Cubora {

// Not the horse, wolf, ocelot, rabbit and bird, not the eagle, and none from the elephant on.
bool SpawnEgg::IsDecorAllowed(uint8_t decorId) {
    constexpr uint8_t Horse = 13, Bird = 17, Eagle = 21, Elephant = 30, Last = 36;
    if (decorId > Last) throw NotImplementedError("GetEntityId(): decorId = " + std::to_string(decorId));
    return (decorId < Horse || decorId > Bird) && decorId != Eagle && decorId < Elephant;
}

}  // namespace Vantor::Cubora
