#pragma once
#include "tileentities/DropperManager.h"
#include "tileentities/Hopper.h"

namespace Vantor::Cubora {

// Lets all hoppers work, but not in hosted worlds.
class HopperManager : public FacingManager<Hopper> {
public:
    explicit HopperManager(IServiceLocator* container);

    // A cart with a container was set out or rolled into another cell; without a pipe it is gone.
    void CartBackpacMoved(Vector3i from, Vector3i to, const Hopper::Pipe& pipe);
    void OnTick(int64_t tick);

private:
    void UpdateDropableItem(DropableItem& item, bool removed);
    void BlockChanged(Vector3iD place);
    void OfferDroppedItems(int64_t tick);
    // Null unless the item lies on one.
    std::shared_ptr<Hopper> HopperBeneath(const DropableItem& item);
    bool IsResting() const;

    // Those that moved since the last tick, and those that wait on a hopper.
    std::vector<std::shared_ptr<DropableItem>> _droppedItems;
};

}  // namespace Vantor::Cubora
