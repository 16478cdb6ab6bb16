#pragma once

#include "tileentities/KindManager.h"
#include "tileentities/MobSpawner.h"

namespace Vantor::Cubora {

class MobSpawnerManager : public KindManager<MobSpawner> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<MobSpawner> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
