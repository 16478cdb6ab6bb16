/*
 * Makes a spawner for a cell and starts it once it is registered.
 */
#pragma once

#include "tileentities/KindManager.h"
#include "tileentities/MobSpawner.h"

namespace Vantor::Cubora {

class MobSpawnerManager : public KindManager<MobSpawner> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<MobSpawner> Create(const NewEntity& wanted) override {
        return std::make_shared<MobSpawner>(*Container, wanted.Place.Pos, wanted.Cell);
    }
    // The start happens here, not in Create: InitSpawner calls shared_from_this, which needs an
    // owning shared_ptr.
    void OnRegistered(MobSpawner& spawner, Vector3iD) override {
        spawner.InitSpawner(spawner.EntityId(), spawner.TicksLeft());
    }
};

}  // namespace Vantor::Cubora
