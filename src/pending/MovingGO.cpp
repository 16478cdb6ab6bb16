/*
 * Registers MovingGO as a component; its pool hooks only note the call and reset nothing.
 */
#include "world/processes/MovingGO.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MovingGO);

void MovingGO::OnGetFromPool() {
    Pending("MovingGO::OnGetFromPool");
}
void MovingGO::OnPutToPool() {
    Pending("MovingGO::OnPutToPool");
}

}  // namespace Vantor::Cubora
