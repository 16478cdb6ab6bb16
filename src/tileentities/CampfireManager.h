/*
 * Creates campfires from their cells and tells them of changes nearby. A changed cell only sets a
 * flag on each campfire that minds it, and the campfire looks around in its own next tick.
 */
#pragma once
#include "tileentities/Campfire.h"
#include "tileentities/PlacedManager.h"

namespace Vantor::Cubora {

class CampfireManager : public PlacedManager<Campfire> {
public:
    explicit CampfireManager(IServiceLocator* container) : PlacedManager(container) {
        TickEach();
        Watch.FollowCells(container, [this](Vector3iD place, const BlockData&) {
            const auto campfires = Listed();
            for (const auto& campfire : *campfires)
                if (campfire->Minds(place.Pos)) campfire->OnSurroundingsChanged();
        });
    }

protected:
    std::shared_ptr<Campfire> Create(const NewEntity& wanted) override {
        auto campfire = std::make_shared<Campfire>(*Container, wanted.Place.Pos, wanted.Name);
        // Additional data 0 means burning; the slots start empty.
        campfire->Init(wanted.Cell.AdditionalData() == 0, {});
        return campfire;
    }
};

}  // namespace Vantor::Cubora
