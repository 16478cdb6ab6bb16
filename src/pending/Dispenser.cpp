/*
 * Builds on Dropper for position and block name; face direction and fill items are ignored.
 */
#include "tileentities/Dispenser.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

// The name is moved on, so the body must not read it.
Dispenser::Dispenser(IServiceLocator&, Vector3i position, std::string blockName)
    : Dropper(position, std::move(blockName)) {
    Pending("Dispenser::Dispenser");
}
void Dispenser::SetFaceDirection(Direction) {
    Pending("Dispenser::SetFaceDirection");
}
void Dispenser::FillUp(const std::vector<std::shared_ptr<Item>>&) {
    Pending("Dispenser::FillUp");
}

}  // namespace Vantor::Cubora
