/*
 * Builds each cauldron from the position and cell it is wanted for, and starts it with its
 * dimension once it has been registered.
 */
#pragma once

#include "tileentities/Cauldron.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class CauldronManager : public KindManager<Cauldron> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Cauldron> Create(const NewEntity& wanted) override {
        return std::make_shared<Cauldron>(*Container, wanted.Place.Pos, wanted.Cell);
    }
    void OnRegistered(Cauldron& cauldron, Vector3iD place) override { cauldron.Start(place.Dim); }
};

}  // namespace Vantor::Cubora
