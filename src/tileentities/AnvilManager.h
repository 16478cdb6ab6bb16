/*
 * Makes an Anvil at the wanted place and under the wanted name whenever KindManager asks, with the
 * manager's own service locator.
 */
#pragma once

#include "tileentities/Anvil.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class AnvilManager : public KindManager<Anvil> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Anvil> Create(const NewEntity& wanted) override {
        return std::make_shared<Anvil>(*Container, wanted.Place.Pos, wanted.Name);
    }
};

}  // namespace Vantor::Cubora
