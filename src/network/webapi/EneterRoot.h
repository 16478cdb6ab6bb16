#pragma once
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "network/webapi/INetRoot.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The network's root in the start scene; stays until the application ends.
class EneterRoot : public Engine::Component, public INetRoot {
public:
    // Runs before the services are made.
    Engine::Routine ReadInfrastructureMap();
    void Init(IServiceLocator* container);
    // The address of the web API.
    std::string IP() const;
    bool IsRenderOff() const override;
    PregeneratedWorldsController* PregeneratedWorlds() override;
    PregeneratedBlueprintsController* PregeneratedBlueprints() override;

    bool HasInternetConnection() const override;
};

}  // namespace Vantor::Cubora
