/*
 * ClearTasks and Stop only note the call; they neither drop tasks nor wait for a thread.
 */
#include "world/render/MeshBuilder.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void MeshBuilder::ClearTasks() {
    Pending("MeshBuilder::ClearTasks");
}
void MeshBuilder::Stop() {
    Pending("MeshBuilder::Stop");
}

}  // namespace Vantor::Cubora
