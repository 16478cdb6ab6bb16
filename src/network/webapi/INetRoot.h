#pragma once

namespace Vantor::Cubora {

class PregeneratedBlueprintsController;
class PregeneratedWorldsController;

// The root of the game's networking.
class INetRoot {
public:
    virtual ~INetRoot() = default;
    virtual bool IsRenderOff() const = 0;
    virtual PregeneratedWorldsController* PregeneratedWorlds() = 0;
    virtual PregeneratedBlueprintsController* PregeneratedBlueprints() = 0;
};

}  // namespace Vantor::Cubora
