/*
 * Creates a brewing stand at the place and under the name asked for, and calls TickEach once when
 * constructed; slots are not filled here.
 */
#pragma once
#include "tileentities/BrewingStand.h"
#include "tileentities/PlacedManager.h"

namespace Vantor::Cubora {

class BrewingStandManager : public PlacedManager<BrewingStand> {
public:
    explicit BrewingStandManager(IServiceLocator* container) : PlacedManager(container) { TickEach(); }

protected:
    std::shared_ptr<BrewingStand> Create(const NewEntity& wanted) override {
        return std::make_shared<BrewingStand>(*Container, wanted.Place.Pos, wanted.Name);
    }
};

}  // namespace Vantor::Cubora
