#pragma once
#include <cstdint>

#include "shared/types/MultiplayerType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// For the authors of maps: makes a map of egg wars, or of bed wars, out of the world that is being played. Main thread.
//
// After Create and FillInWorld nothing of that world is saved any more, or its old land would come back: leave it and
// enter it again.
class EggWarsWorldCreator {
public:
    // Where creatures, eggs and players stand.
    static inline int WorldHeight = 55;

    // The world becomes a new map of floating islands.
    static void Create();
    // Puts creatures, resources and eggs, as the world's record names them, into the columns that its folder has.
    static void FillInWorld(int16_t dimension);
    // Saves the world with all that was built; `final` as a map that is ready to be published.
    static void Save(bool final, MultiplayerType multiplayerType);
};

}  // namespace Vantor::Cubora
