#pragma once

#include "tileentities/BaseTileEntityManager.h"

namespace Vantor::Cubora {

// The manager of the tile entities of one class. A kind says how one is made for a cell, and what goes with its coming
// and going; CraftingTableManager is the smallest.
template <class Kind>
class KindManager : public BaseTileEntityManager {
public:
    using TileEntity = Kind;
    using BaseTileEntityManager::BaseTileEntityManager;

    // Null without one.
    std::shared_ptr<Kind> Find(Vector3iD worldPos) { return std::dynamic_pointer_cast<Kind>(GetEntity(worldPos)); }

    // In the order of their registration.
    std::vector<std::shared_ptr<Kind>> All() const {
        std::vector<std::shared_ptr<Kind>> all;
        for (const auto& entity : Entities())
            if (auto own = std::dynamic_pointer_cast<Kind>(entity)) all.push_back(std::move(own));
        return all;
    }

    using BaseTileEntityManager::RegisterEntity;
    bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos,
                        const std::string& blockName) override {
        const auto own = std::dynamic_pointer_cast<Kind>(entity);
        if (!BaseTileEntityManager::RegisterEntity(std::move(entity), worldPos, blockName)) return false;
        if (own) OnRegistered(*own, Resolve(worldPos));
        return true;
    }

    std::shared_ptr<ITileEntity> UnregisterEntity(Vector3iD worldPos) override {
        std::shared_ptr<ITileEntity> entity = BaseTileEntityManager::UnregisterEntity(worldPos);
        if (auto* own = dynamic_cast<Kind*>(entity.get())) OnUnregistered(*own, Resolve(worldPos));
        return entity;
    }

protected:
    // Null where the cell gets none.
    virtual std::shared_ptr<Kind> Create(const NewEntity& wanted) = 0;
    // However it came: made here, brought by a piston or by the generator.
    virtual void OnRegistered(Kind& entity, Vector3iD place) {}
    // After its Dispose; not when the world is left.
    virtual void OnUnregistered(Kind& entity, Vector3iD place) {}

private:
    bool RegisterCell(const NewEntity& wanted) final {
        if (GetEntity(wanted.Place)) return false;
        const std::shared_ptr<Kind> entity = Create(wanted);
        return entity && RegisterEntity(entity, {entity->WorldPos(), wanted.Place.Dim}, wanted.Name);
    }
};

}  // namespace Vantor::Cubora
