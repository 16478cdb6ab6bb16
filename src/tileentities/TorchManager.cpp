/*
 * Creates torches from the cell to be registered, and removes their flame effect by position when
 * they are unregistered.
 */
#include "tileentities/TorchManager.h"

#include "frame/services/IServiceLocator.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

std::shared_ptr<Torch> TorchManager::Create(const NewEntity& wanted) {
    return std::make_shared<Torch>(wanted.Place.Pos, wanted.Cell);
}

void TorchManager::OnUnregistered(Torch&, Vector3iD place) {
    Container->ParticleManager()->RemoveTorchEffect(place.Pos);
}

}  // namespace Vantor::Cubora
