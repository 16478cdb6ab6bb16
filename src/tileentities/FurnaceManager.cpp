/*
 * Builds each furnace already facing the way its cell does, and clears the particle effect at its
 * position after the base class has done its own unregistering.
 */
#include "tileentities/FurnaceManager.h"

#include "frame/services/IServiceLocator.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

std::shared_ptr<Furnace> FurnaceManager::Create(const NewEntity& wanted) {
    auto furnace = std::make_shared<Furnace>(*Container, wanted.Place.Pos, wanted.Name);
    furnace->FaceDirection = wanted.Cell.FaceDirection();
    return furnace;
}

void FurnaceManager::OnUnregistered(Furnace& furnace, Vector3iD place) {
    PlacedManager::OnUnregistered(furnace, place);
    Container->ParticleManager()->RemoveFurnaceEffect(place.Pos);
}

}  // namespace Vantor::Cubora
