#pragma once
#include "engine/core/Event.h"

namespace Vantor::Cubora {

class PregeneratedBlueprintsController;
class PregeneratedWorldsController;

// The root of the game's networking.
class INetRoot {
public:
    virtual ~INetRoot() = default;
    // By the last of the regular checks.
    virtual bool HasInternetConnection() const = 0;
    Engine::Event<bool> InternetConnectionStatusChanged;
    virtual bool IsRenderOff() const = 0;
    virtual PregeneratedWorldsController* PregeneratedWorlds() = 0;
    virtual PregeneratedBlueprintsController* PregeneratedBlueprints() = 0;
};

}  // namespace Vantor::Cubora
