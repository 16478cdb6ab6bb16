/*
 * The visibility test names itself to Pending and answers false for every creature and player.
 */
#include "entities/ai/EntityRaycastHelper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool EntityRaycastHelper::IsTargetVisible(const CreatureBrains&, const IPlayerController&, IServiceLocator&) {
    Pending("EntityRaycastHelper::IsTargetVisible");
    return {};
}

}  // namespace Vantor::Cubora
