/*
 * Creates tile entities that face a direction, for droppers and for kinds derived from them.
 */
#pragma once
#include "tileentities/Dropper.h"
#include "tileentities/PlacedManager.h"

namespace Vantor::Cubora {

// Of droppers, or of a kind that builds on them.
template <class Kind>
class FacingManager : public PlacedManager<Kind> {
public:
    using PlacedManager<Kind>::PlacedManager;

protected:
    std::shared_ptr<Kind> Create(const BaseTileEntityManager::NewEntity& wanted) override {
        auto entity = std::make_shared<Kind>(*this->Container, wanted.Place.Pos, wanted.Name);
        // The constructor gets just place and name, so the direction has to be set from the cell
        // before the entity is handed out.
        entity->SetFaceDirection(wanted.Cell.FaceDirection());
        return entity;
    }
};

class DropperManager : public FacingManager<Dropper> {
public:
    using FacingManager::FacingManager;
};

}  // namespace Vantor::Cubora
