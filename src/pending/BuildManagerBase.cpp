/*
 * Gives the painting controller the service locator and reports no falling block. Both
 * CheckFallingBlock overloads pass the same text to Pending, which cannot tell them apart by it.
 */
#include "player/building/BuildManagerBase.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BuildManagerBase::BuildManagerBase(IServiceLocator* container) : _paintingController(container) {
    Pending("BuildManagerBase::BuildManagerBase");
}
bool BuildManagerBase::CheckFallingBlock(const BlockDataPosition&, bool) {
    Pending("BuildManagerBase::CheckFallingBlock");
    return {};
}
bool BuildManagerBase::CheckFallingBlock(Vector3i, bool) {
    Pending("BuildManagerBase::CheckFallingBlock");
    return {};
}

}  // namespace Vantor::Cubora
