/*
 * Answers queries about network state with fixed empty or false values and lends out two
 * function-local catalogue objects. Each method names itself to Pending first. The catalogues are
 * the only lasting state, and they are shared by every EneterRoot instance.
 */
#include "network/webapi/EneterRoot.h"

#include "network/webapi/PregeneratedBlueprintsController.h"
#include "network/webapi/PregeneratedWorldsController.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EneterRoot);

Engine::Routine EneterRoot::ReadInfrastructureMap() {
    Pending("EneterRoot::ReadInfrastructureMap");
    // Makes the function a coroutine; without a co_ keyword the body would be a plain function
    // that returns no Routine.
    co_return;
}
void EneterRoot::Init(IServiceLocator*) {
    Pending("EneterRoot::Init");
}
std::string EneterRoot::IP() const {
    Pending("EneterRoot::IP");
    return {};
}
bool EneterRoot::IsRenderOff() const {
    Pending("EneterRoot::IsRenderOff");
    return {};
}
// The catalogue is built on the first call and lives until exit, so callers get a non-null pointer
// they must not delete. Holding it by value is why its full header is included.
PregeneratedWorldsController* EneterRoot::PregeneratedWorlds() {
    Pending("EneterRoot::PregeneratedWorlds");
    static PregeneratedWorldsController catalogue;
    return &catalogue;
}
PregeneratedBlueprintsController* EneterRoot::PregeneratedBlueprints() {
    Pending("EneterRoot::PregeneratedBlueprints");
    static PregeneratedBlueprintsController catalogue;
    return &catalogue;
}
bool EneterRoot::HasInternetConnection() const {
    Pending("EneterRoot::HasInternetConnection");
    return {};
}

}  // namespace Vantor::Cubora
