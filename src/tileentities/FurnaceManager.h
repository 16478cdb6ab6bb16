/*
 * Fits furnaces into the shared handling of placed entities: it supplies their creation and extra
 * clean-up, and calls TickEach on construction.
 */
#pragma once
#include "tileentities/Furnace.h"
#include "tileentities/PlacedManager.h"

namespace Vantor::Cubora {

class FurnaceManager : public PlacedManager<Furnace> {
public:
    explicit FurnaceManager(IServiceLocator* container) : PlacedManager(container) { TickEach(); }

protected:
    std::shared_ptr<Furnace> Create(const NewEntity& wanted) override;
    void OnUnregistered(Furnace& furnace, Vector3iD place) override;
};

}  // namespace Vantor::Cubora
